import { piecesOf } from '@/utils/texts/text-pieces'
import { writeDrawings } from './drawings'
import { writeFields } from './fields'
import { writeSymbols } from './symbols'
import { all, make, numberOf, unwrap, valueOf } from './xml'

/** They only stand around what is shown. */
const WRAPPERS = 'sdt, sdtContent, customXml, smartTag, fldSimple, ins, moveTo, dir, bdo'
const NOTES_ON_WRAPPERS = 'sdtPr, sdtEndPr, customXmlPr, smartTagPr'

/**
 * Changes a part of a document until it holds its words in the forms that the renderer knows. What that doesn't know it
 * leaves out without a word: "5-10 mg" would become "510 mg". What stays unknown is found afterwards (`same-words`).
 */
export function writeOut(xml: Document): void {
  refuseEndless(xml)
  dropDeleted(xml)
  writeDrawings(xml)
  writeFields(xml)
  writeSigns(xml)
  writeSymbols(xml)
  writeEquations(xml)
  for (const notes of all(xml, NOTES_ON_WRAPPERS)) notes.remove()
  for (const wrapper of all(xml, WRAPPERS)) unwrap(wrapper)
  // Else the cells of a row that begins further right are merged with those of other columns.
  for (const gap of all(xml, 'trPr > gridBefore')) {
    const columns = make(xml, 'gridSpan', { val: numberOf(gap) ?? 1 })
    const borders = ['top', 'left', 'bottom'].map((side) => make(xml, side, { val: 'nil' }))
    const look = make(xml, 'tcPr', {}, columns, make(xml, 'tcBorders', {}, ...borders))
    gap.closest('trPr')?.after(make(xml, 'tc', {}, look, make(xml, 'p')))
    gap.remove()
  }
}

const MAX_CELLS_OF_ROW = 5_000
const MAX_CHARACTERS_OF_PARAGRAPH = 200_000

/** Browsers lay out a row and a paragraph at once, and those that are made for it take them minutes. */
function refuseEndless(xml: Document) {
  const isEndless =
    all(xml, 'tr').some(({ childElementCount }) => childElementCount > MAX_CELLS_OF_ROW) ||
    all(xml, 'p').some(({ textContent }) => textContent.length > MAX_CHARACTERS_OF_PARAGRAPH)
  if (isEndless) throw new Error('The document has no end')
}

/** Changes are shown as accepted. A paragraph whose end was deleted goes on in the next one. */
function dropDeleted(xml: Document) {
  for (const row of all(xml, 'tr:has(> trPr > del)')) row.remove()
  // From the last to the first: what is carried on is never carried again.
  for (const paragraph of all(xml, 'p:has(> pPr > rPr > :is(del, moveFrom))').toReversed()) {
    const next = paragraph.nextElementSibling
    if (next?.localName !== 'p' || paragraph.querySelector('sectPr')) continue
    const content = [...paragraph.children].filter(({ localName }) => localName !== 'pPr')
    const look = next.querySelector(':scope > pPr')
    if (look) look.after(...content)
    else next.prepend(...content)
    paragraph.remove()
  }
  for (const deleted of all(xml, 'del, moveFrom')) deleted.remove()
}

function writeSigns(xml: Document) {
  for (const text of all(xml, 't')) {
    const pieces = piecesOf(text.textContent)
    if (pieces.length > 1) text.replaceWith(...pieces.map((piece) => make(xml, 't', {}, piece)))
  }
  for (const hyphen of all(xml, 'r > noBreakHyphen')) hyphen.replaceWith(make(xml, 't', {}, '\u2011'))
  for (const tab of all(xml, 'r > ptab')) tab.replaceWith(make(xml, 'tab'))
  // The renderer knows the end of a page only between the paragraphs of the body, and one for each of them.
  for (const end of all(xml, 'r > br[*|type], r > cr')) {
    const isPage = valueOf(end, 'type') === 'page' && end.matches('body > p > r > br')
    const paragraph = end.closest('p')
    if (!isPage || paragraph?.querySelector('br[*|type="page"]') !== end) end.replaceWith(make(xml, 'br'))
  }
  for (const ruby of all(xml, 'ruby')) {
    const textOf = (part: string) =>
      all(ruby, `${part} t`)
        .map(({ textContent }) => textContent)
        .join('')
    const reading = textOf('rt')
    ruby.replaceWith(make(xml, 't', {}, textOf('rubyBase') + (reading && ` (${reading})`)))
  }
}

/** Of the forms that equations have, these are written by others. */
function writeEquations(xml: Document) {
  for (const part of all(xml, 'd > e ~ e')) {
    const separator = valueOf(part.parentElement?.querySelector(':scope > dPr > sepChr')) ?? '|'
    part.prepend(make(xml, 'r', {}, make(xml, 't', {}, separator)))
  }
  for (const both of all(xml, 'sSubSup')) {
    const [base, below, above] = ['e', 'sub', 'sup'].map(
      (name) => both.querySelector(`:scope > ${name}`) ?? '',
    )
    const inner = make(xml, 'sSub', {}, base ?? '', below ?? '')
    both.replaceWith(make(xml, 'sSup', {}, make(xml, 'e', {}, inner), above ?? ''))
  }
}
