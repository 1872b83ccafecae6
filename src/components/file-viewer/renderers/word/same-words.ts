import { all, valueOf } from './xml'

/** The words of a document in their order, as they must stand on its pages. */
export interface Words {
  body: string
  notes: string
  equations: string
  /** Of all headers and footers, and of those that the pages show. */
  margins: string[]
  shownMargins: string[]
}

/** The renderer's own numbers of notes. */
export const NOTE_NUMBER = 'data-note-number'

/** Whether the pages show all words and no others, in the same order: "5 10" is not "510". */
export function showsWords(pages: Element, words: Words): boolean {
  const read = (selector: string) => readPages([...pages.querySelectorAll(selector)])
  const margins = [...pages.querySelectorAll('section > header, section > footer')].map((margin) =>
    readPages([margin]),
  )
  return (
    read('section > article') === words.body &&
    read('section > ol > li') === words.notes &&
    signsOf(pages.querySelectorAll('math ms:not(:has(ms))')) === words.equations &&
    margins.every((margin) => words.margins.includes(margin)) &&
    words.shownMargins.every((margin) => margins.includes(margin))
  )
}

const tidy = (text: string) => text.replaceAll('\u00AD', '').replaceAll(/\s+/g, ' ').trim()

function readPages(elements: Element[]): string {
  let text = ''
  const read = (node: Node) => {
    if (node instanceof Text) text += node.data
    if (!(node instanceof Element) || node.localName === 'math' || node.hasAttribute(NOTE_NUMBER)) return
    if (['p', 'br', 'td'].includes(node.localName)) text += ' '
    node.childNodes.forEach(read)
  }
  elements.forEach(read)
  return tidy(text)
}

const READ = ['t', 'sym', 'br', 'tab', 'p', 'tc'].map((name) => `${name}:not(oMath *)`).join()

/** What a part of the file says. */
export const readXml = (elements: Element[]) =>
  tidy(elements.flatMap((element) => all(element, READ).map(readElement)).join(''))

function readElement(element: Element): string {
  if (element.localName === 't') return element.textContent
  return element.localName === 'sym' ? String.fromCharCode(parseInt(valueOf(element, 'char') ?? '', 16)) : ' '
}

export const readEquations = (parts: Document[]) => signsOf(parts.flatMap((part) => all(part, 'oMath t')))

/** Equations are drawn in another order than they are stored in. */
const signsOf = (elements: Iterable<Element>) =>
  Array.from(elements, ({ textContent }) => textContent.replaceAll(/\s/g, ''))
    .flatMap((text) => text.split(''))
    .toSorted()
    .join('')
