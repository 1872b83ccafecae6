import { parseHtml } from '@/utils/markup/parse-html'
import { numberOf } from '@/utils/markup/selected-html'
import type { NoteSection } from '@/services/visits'

/**
 * A note as a list of blocks that can be addressed: `b3` is the fourth block of an HTML body, `s12-l0` the first
 * line of section 12. Lines count with the blank ones, which are no blocks.
 */

export interface NoteContent {
  body?: string | null
  sections: readonly NoteSection[]
}

export interface NoteBlock {
  id: string
  /** The heading above it, or the name of its section. */
  section: string | null
  /** Inner HTML, or one line of plain text. */
  text: string
}

const HEADINGS = 'h1, h2, h3, h4, h5, h6'
const NOTE_BLOCK_SELECTOR = `p, li, ${HEADINGS}, blockquote`

export const isHtmlNote = <Note extends Pick<NoteContent, 'body'>>(
  note: Note,
): note is Note & { body: string } => note.body != null

export const sortSectionsByOrder = <Section extends { sortOrder?: number }>(sections: readonly Section[]) =>
  sections.toSorted((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0))

export const htmlBlockId = (index: number) => `b${index}`
export const sectionLineBlockId = (sectionId: number, line: number) => `s${sectionId}-l${line}`

/** What lies in another block belongs to it. Works on a stored body and on the editor's content alike. */
export const topLevelBlocksOf = (root: Element): Element[] =>
  [...root.querySelectorAll(NOTE_BLOCK_SELECTOR)].filter((block) => {
    const outer = block.parentElement?.closest(NOTE_BLOCK_SELECTOR)
    return !outer || !root.contains(outer) || outer === root
  })

export const isHeadingTag = (tag: string) => /^h[1-6]$/i.test(tag)

export interface BlockLook {
  isHeading: boolean
  /** What stands before an item of a list. "1998. Appendectomy" means nothing without its year. */
  listSign?: string
}

export const noteBlockLooks = (html: string): BlockLook[] =>
  topLevelBlocksOf(parseHtml(html)).map((block) => ({
    isHeading: isHeadingTag(block.tagName),
    ...(block.matches('li') && { listSign: block.matches('ol > li') ? `${numberOf(block)}.` : '•' }),
  }))

export function getNoteBlocks(note: NoteContent): NoteBlock[] {
  if (isHtmlNote(note)) return htmlBlocksOf(note.body)
  return sortSectionsByOrder(note.sections).flatMap(({ id, name, content }) =>
    content
      .split('\n')
      .map((text, line) => ({ id: sectionLineBlockId(id, line), section: name, text }))
      .filter(({ text }) => text.trim()),
  )
}

function htmlBlocksOf(body: string): NoteBlock[] {
  let section: string | null = null
  return topLevelBlocksOf(parseHtml(body)).map((block, index) => {
    if (isHeadingTag(block.tagName)) section = block.textContent?.trim() ?? null
    return { id: htmlBlockId(index), section, text: block.innerHTML }
  })
}
