import {
  isHtmlNote,
  noteBlockLooks,
  sortSectionsByOrder,
  type BlockLook,
  type NoteBlock,
  type NoteContent,
} from './blocks'

/** One line of a note while edits to it are reviewed. */
export interface NoteReviewRow extends BlockLook {
  key: string
  /** Null for the title of a section. */
  blockId: string | null
  isHtml: boolean
  text: string
}

/** The rows in groups that are decided on together: a heading with what follows it, or a section. */
export const buildReviewRows = (note: NoteContent, blocks: readonly NoteBlock[]): NoteReviewRow[][] =>
  isHtmlNote(note) ? groupByHeading(htmlRowsOf(note.body, blocks)) : sectionRowsOf(note, blocks)

function htmlRowsOf(body: string, blocks: readonly NoteBlock[]): NoteReviewRow[] {
  const looks = noteBlockLooks(body)
  return blocks.map(({ id, text }, index) => ({
    key: id,
    blockId: id,
    isHeading: false,
    ...looks[index],
    isHtml: true,
    text,
  }))
}

function groupByHeading(rows: readonly NoteReviewRow[]): NoteReviewRow[][] {
  const groups: NoteReviewRow[][] = []
  for (const row of rows) {
    const group = groups.at(-1)
    if (group && !row.isHeading) group.push(row)
    else groups.push([row])
  }
  return groups
}

const sectionRowsOf = ({ sections }: NoteContent, blocks: readonly NoteBlock[]): NoteReviewRow[][] =>
  sortSectionsByOrder(sections).map((section) => [
    { ...plainRow(`section-${section.id}`, section.name), isHeading: true },
    ...blocks
      .filter(({ id }) => id.startsWith(`s${section.id}-`))
      .map(({ id, text }) => ({ ...plainRow(id, text), blockId: id })),
  ])

const plainRow = (key: string, text: string): NoteReviewRow => ({
  key,
  blockId: null,
  isHeading: false,
  isHtml: false,
  text,
})
