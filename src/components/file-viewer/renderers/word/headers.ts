import { all, isOn, make, valueOf } from './xml'

const KINDS = ['headerReference', 'footerReference']
const PAGES = ['even', 'first', 'default']

const PAGE_ENDS = 'br[*|type="page"], sectPr, pageBreakBefore, body > p > r > lastRenderedPageBreak'

/** A section has the headers and footers of the one before, unless it names others. Gives those that must be shown. */
export function writeHeaders(body: Document): string[] {
  const shown = new Set<string>()
  const current = new Map<string, string>()
  const sections = all(body, 'sectPr:not(sectPrChange > *)')
  for (const section of sections) {
    const hasFirstPage = isOn(section.querySelector(':scope > titlePg'))
    for (const kind of KINDS) {
      for (const type of PAGES) {
        const place = `${kind}/${type}`
        const own = valueOf(section.querySelector(`:scope > ${kind}[*|type="${type}"]`), 'id')
        const id = own ?? current.get(place)
        if (id === undefined) continue
        current.set(place, id)
        if (own === undefined) section.prepend(make(body, kind, { type, id }))
        const isFirst = type === (hasFirstPage ? 'first' : 'default')
        if (isFirst && !current.has(`${kind}/even`)) shown.add(id)
      }
    }
  }
  // The second page of a letter begins where it did, if its header is another one.
  const hasFirstPage = sections.some((section) => isOn(section.querySelector(':scope > titlePg')))
  const end = body.querySelector(PAGE_ENDS)
  if (hasFirstPage && end?.localName === 'lastRenderedPageBreak') {
    end.replaceWith(make(body, 'br', { type: 'page' }))
  }
  return [...shown]
}
