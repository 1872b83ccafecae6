import type { TextRange } from './text-range'

/**
 * Stands for a citation while its text is read as markdown: the places of its sources in the answer's list, written in
 * characters that are none. No text holds them, and where one is left over it can't be read: a source before "5 mg" must
 * never make it "15 mg".
 */
export const CITATION_SIGN = /[\u{FEFF}\u{FFFC}]?([\u{FDE0}-\u{FDEA}]+)[\u{FEFF}\u{FFFC}]?/u
export const CITATION_SEPARATOR = ','

const FIGURES = `0123456789${CITATION_SEPARATOR}`
const FIRST_CHARACTER = 0xfde0

/** Without indices it stands for a marker that names nothing. */
export function citationSign(indices: readonly number[], text: string, { at, end }: TextRange): string {
  const figures = indices.join(CITATION_SEPARATOR) || CITATION_SEPARATOR
  const sign = Array.from(figures, (figure) => String.fromCharCode(FIRST_CHARACTER + FIGURES.indexOf(figure)))
  const isBehindWord = /[^\s*_~]/.test(text.charAt(at - 1))
  const before = isBehindWord ? BLANK : sameToMarkdown(text.charAt(at))
  return `${before}${sign.join('')}${sameToMarkdown(text.charAt(end - 1))}`
}

/** "0,2" for the first and the third source; empty for none. */
export const citedPlaces = (sign: string): string =>
  Array.from(sign, (character) => FIGURES[character.charCodeAt(0) - FIRST_CHARACTER])
    .join('')
    .replace(/^,$/, '')

/** A blank that has no width. An address before it ends. */
const BLANK = '\u{FEFF}'
/** Stands for an object in a text. */
const PUNCTUATION = '\u{FFFC}'

/** Whether stars, tildes and underlines emphasise anything is told by what they touch: blanks, punctuation or words. */
function sameToMarkdown(character: string): string {
  if (character.trim() === '') return BLANK
  return /[\p{P}\p{S}]/u.test(character) ? PUNCTUATION : ''
}
