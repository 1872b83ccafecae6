import { strToU8, zipSync } from 'fflate'

const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const NAMESPACES = Object.entries({
  w: 'http://schemas.openxmlformats.org/wordprocessingml/2006/main',
  r: OFFICE,
  m: 'http://schemas.openxmlformats.org/officeDocument/2006/math',
  mc: 'http://schemas.openxmlformats.org/markup-compatibility/2006',
  v: 'urn:schemas-microsoft-com:vml',
  a: 'http://schemas.openxmlformats.org/drawingml/2006/main',
  pic: 'http://schemas.openxmlformats.org/drawingml/2006/picture',
  wp: 'http://schemas.openxmlformats.org/drawingml/2006/wordprocessingDrawing',
  wps: 'http://schemas.microsoft.com/office/word/2010/wordprocessingShape',
}).map(([prefix, name]) => `xmlns:${prefix}="${name}"`)

/** For tests: a Word file of a body and other parts, each named by its kind and given by its content. */
export function wordFile(body: string, parts: Record<string, string> = {}): Blob {
  const relation = (id: string, kind: string, target: string) =>
    `<Relationship Id="${id}" Type="${OFFICE}/${kind}" Target="${target}"/>`
  const relations = (content: string) =>
    `<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">${content}</Relationships>`
  const part = (root: string, content: string) => `<w:${root} ${NAMESPACES.join(' ')}>${content}</w:${root}>`
  const roots: Record<string, string> = { header: 'hdr', footer: 'ftr' }
  const files = {
    '[Content_Types].xml': '<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types"/>',
    '_rels/.rels': relations(relation('rId1', 'officeDocument', 'word/document.xml')),
    'word/document.xml': part('document', `<w:body>${body}</w:body>`),
    'word/_rels/document.xml.rels': relations(
      Object.keys(parts)
        .map((kind) => relation(kind, kind.replace(/\d$/, ''), `${kind}.xml`))
        .join(''),
    ),
    ...Object.fromEntries(
      Object.entries(parts).map(([kind, content]) => [
        `word/${kind}.xml`,
        part(roots[kind.replace(/\d$/, '')] ?? kind, content),
      ]),
    ),
  }
  return new Blob([
    zipSync(Object.fromEntries(Object.entries(files).map(([path, xml]) => [path, strToU8(xml)]))),
  ])
}
