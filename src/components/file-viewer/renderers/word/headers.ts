import { all, isOn, make, valueOf } from './xml'

const KINDS = ['headerReference', 'footerReference']
const PAGES = ['default', 'first', 'even']

/** A section has the headers and footers of the one before, unless it names others. Gives those that must be shown. */
export function writeHeaders(body: Document): string[] {
  const shown = new Set<string>()
  const current = new Map<string, string>()
  const sections = all(body, 'sectPr')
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
        if (type === (hasFirstPage ? 'first' : 'default')) shown.add(id)
      }
    }
  }
  // The second page of a letter begins where it did, if its header is another one.
  if (sections.some((section) => isOn(section.querySelector(':scope > titlePg')))) {
    body
      .querySelector('body > p > r > lastRenderedPageBreak')
      ?.replaceWith(make(body, 'br', { type: 'page' }))
  }
  return [...shown]
}
