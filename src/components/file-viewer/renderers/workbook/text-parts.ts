/** A part of a cell whose look changes what it says: 10⁹ is no 109, and a dose that is struck out is not given. */
export interface TextPart {
  text: string
  isStruck?: boolean
  place?: 'sup' | 'sub'
}

export type CellText = string | TextPart[]

const [START, END] = ['\uFDD0', '\uFDD1']
/** The library knows plain text alone. So the look of a part stands in it, between signs that no file has. */
const MARKED = new RegExp(`${START}(\\d)([^${END}]*)${END}`, 'g')

const STRUCK = 1
const PLACES = { sup: 2, sub: 4 } as const

/** From the XML that describes letters: those of a whole cell, or of a part of its text. */
export function lookOf(letters: string): number {
  const isStruck = /<(?:\w+:)?strike\b(?![^>]*\bval=["'](?:0|false))/.test(letters)
  const [, place] = /<(?:\w+:)?vertAlign\b[^>]*\bval=["'](sup|sub)(?:er)?script/.exec(letters) ?? []
  return (isStruck ? STRUCK : 0) + (place === 'sup' || place === 'sub' ? PLACES[place] : 0)
}

export const mark = (text: string, look: number) => `${START}${look}${text}${END}`

/** In HTML, elements say it. */
export const markElements = (html: string) =>
  html.replaceAll(/<(s|strike|del|sup|sub)\b[^>]*>(.*?)<\/\1>/gis, (_, name: string, text: string) =>
    mark(
      text,
      name.toLowerCase() === 'sup' ? PLACES.sup : name.toLowerCase() === 'sub' ? PLACES.sub : STRUCK,
    ),
  )

/** `look` is that of the cell, for all that has none of its own. */
export function readParts(text: string, look: number): CellText {
  const parts: TextPart[] = []
  let end = 0
  const add = (words: string, own: number) => {
    if (!words) return
    const place = own & PLACES.sup ? 'sup' : own & PLACES.sub ? 'sub' : undefined
    parts.push({ text: words, ...(own & STRUCK && { isStruck: true }), ...(place && { place }) })
  }
  for (const { index, 0: all, 1: own, 2: words = '' } of text.matchAll(MARKED)) {
    add(text.slice(end, index), look)
    add(words, Number(own))
    end = index + all.length
  }
  add(text.slice(end), look)
  const isPlain = parts.every(({ isStruck, place }) => !isStruck && !place)
  return isPlain ? parts.map((part) => part.text).join('') : parts
}

const MARKED_FORMAT = new RegExp(`^(?:${START}(\\d)${END})?(.*)$`, 's')

/** The format of a number, and with it the look of its cell. */
export function readFormat(format: string | number | undefined): { look: number; format?: string } {
  const [, look = '0', code] = MARKED_FORMAT.exec(typeof format === 'string' ? format : '') ?? []
  return { look: Number(look), format: code || undefined }
}
