import { scanMarkdownSyntax } from './markdown-syntax'
import { isWithin } from './text-range'

const ENDS_SENTENCE = /[.!?…:;)\]"”]$/

/** An answer that was cut off shows that it was, but not within its code or an address. */
export function ensureTerminalPunctuation(text: string): string {
  const trimmed = text.trimEnd()
  const cut = `${trimmed}…`
  const { code, links } = scanMarkdownSyntax(cut)
  if (ENDS_SENTENCE.test(trimmed) || isWithin(code, trimmed.length)) return text
  return isWithin(links, trimmed.length) ? `${trimmed} …` : cut
}
