import { LINK_ADDRESS, LINK_DEFINITION } from '@/utils/markup/link-definition'
import { findCode } from './code-ranges'
import { isWithin, rangeOfMatch, uniteRanges, type TextRange } from './text-range'

/** Where brackets of a markdown text belong to its code or to its links. */
export interface MarkdownSyntax {
  code: readonly TextRange[]
  /** Of the links that the text defines apart from their place, in lower case. */
  labels: ReadonlySet<string>
  links: readonly TextRange[]
}

const DEFINITION = new RegExp(LINK_DEFINITION, 'gim')
/** "[a1b2c3](5 mg)" is a source, and an amount that touches it. */
const INLINE_LINK = new RegExp(String.raw`!?\[[^\]\n]*\]\([ \t]*<?${LINK_ADDRESS}[^)\n]*\)`, 'gi')
const REFERENCE_LINK = /!?\[[^\]\n]*\]\[([^\]\n]*)\]/g
const AUTOLINK = /<https?:\/\/[^>\s]*>/gi
const BARE_ADDRESS = /(?:https?:\/\/|\bwww\.)[^\s<>]*[^\s<>.,;:!?)\]]/gi

export function scanMarkdownSyntax(text: string): MarkdownSyntax {
  const code = findCode(text)
  const definitions = [...text.matchAll(DEFINITION)]
  const labels = new Set(definitions.map(([, label = '']) => label.toLowerCase()))
  const references = [...text.matchAll(REFERENCE_LINK)].filter(([, label = '']) =>
    labels.has(label.toLowerCase()),
  )
  const links = [...text.matchAll(INLINE_LINK), ...definitions, ...references, ...text.matchAll(AUTOLINK)]
  const written = uniteRanges(links.map(rangeOfMatch).filter(({ at }) => !isWithin(code, at)))
  // The address within "[trial](https://example.org)" ends with the link, whatever touches that.
  const bare = Array.from(text.matchAll(BARE_ADDRESS), rangeOfMatch).filter(
    ({ at }) => !isWithin(code, at) && !isWithin(written, at),
  )
  return { code, labels, links: uniteRanges([...written, ...bare]) }
}
