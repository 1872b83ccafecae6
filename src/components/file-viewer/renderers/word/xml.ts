import { heedTime } from './steps'

// A Word file names its elements and attributes in several namespaces. Their local names alone tell them apart.

const WORD = 'http://schemas.openxmlformats.org/wordprocessingml/2006/main'

/** Those that newer programs write in the strict form of the format, by what the renderer knows. */
const STRICT_NAMES: [strict: string, known: string][] = [
  ['http://purl.oclc.org/ooxml/wordprocessingml/main', WORD],
  [
    'http://purl.oclc.org/ooxml/officeDocument/relationships',
    'http://schemas.openxmlformats.org/officeDocument/2006/relationships',
  ],
]

export function parseXml(bytes: Uint8Array): Document {
  let text = new TextDecoder().decode(bytes)
  for (const [strict, known] of STRICT_NAMES) text = text.replaceAll(strict, known)
  const xml = new DOMParser().parseFromString(text, 'application/xml')
  if (xml.querySelector('parsererror')) throw new Error('A part of the document is broken')
  return xml
}

export function all(within: ParentNode, selector: string): Element[] {
  heedTime()
  return [...within.querySelectorAll(selector)]
}

export function valueOf(element: Element | null | undefined, name = 'val'): string | undefined {
  heedTime()
  return element ? [...element.attributes].find(({ localName }) => localName === name)?.value : undefined
}

export const numberOf = (element: Element | null | undefined, name?: string): number | undefined => {
  const number = parseInt(valueOf(element, name) ?? '', 10)
  return Number.isNaN(number) ? undefined : number
}

/** Whether a switch that may be there is on. It is so without a value, too. */
export const isOn = (element: Element | null | undefined) =>
  Boolean(element) && !['0', 'false', 'off', 'none'].includes(valueOf(element) ?? '1')

export function make(
  xml: Document,
  name: string,
  attributes: Record<string, string | number> = {},
  ...content: (Node | string)[]
): Element {
  const made = xml.createElementNS(WORD, `w:${name}`)
  for (const [key, value] of Object.entries(attributes)) made.setAttributeNS(WORD, `w:${key}`, String(value))
  made.append(...content)
  return made
}

export const unwrap = (element: Element) => element.replaceWith(...element.childNodes)

/** From 0 for black to 255 for white; undefined for what the program chooses itself. */
export function brightnessOf(color: string | undefined): number | undefined {
  if (!color || !/^[\da-f]{6}$/i.test(color)) return undefined
  const [red = 0, green = 0, blue = 0] = (color.match(/../g) ?? []).map((part) => parseInt(part, 16))
  return 0.3 * red + 0.59 * green + 0.11 * blue
}
