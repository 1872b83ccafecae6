/*
 * Builds small Word and Excel files in memory. `wordFile` and `spreadsheetFile` write the XML of
 * their parts, and `pack` adds the list of content types and the relationship that leads to the
 * main part, then zips everything. Paths, types and relationship ids have to agree between the
 * parts, or the file won't open.
 */
import { strToU8, zipSync } from 'fflate'

// The least that makes a Word or Excel file: its main part, and where to find it.
const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006'
const TYPES = 'application/vnd.openxmlformats-officedocument'

/**
 * `path` has no leading slash and `type` is only the middle of the content type: `pack` adds the
 * slash, the common prefix and `+xml`.
 */
type Part = { path: string; type: string; xml: string }

/**
 * `links` are relationship parts by path. They need no override, because the default for the
 * extension `rels` covers them. No part may bring its own XML declaration, since one is put before
 * each here.
 */
function pack(main: Part, others: Part[] = [], links: Record<string, string> = {}): Uint8Array {
  const overrides = [main, ...others].map(
    ({ path, type }) => `<Override PartName="/${path}" ContentType="${TYPES}.${type}+xml"/>`,
  )
  const files = {
    '[Content_Types].xml':
      `<Types xmlns="${PACKAGE}/content-types">` +
      `<Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/>` +
      `${overrides.join('')}</Types>`,
    '_rels/.rels': relations('officeDocument', main.path),
    ...Object.fromEntries([main, ...others].map(({ path, xml }) => [path, xml])),
    ...links,
  }
  return zipSync(
    Object.fromEntries(
      Object.entries(files).map(([path, xml]) => [path, strToU8(`<?xml version="1.0"?>${xml}`)]),
    ),
  )
}

/**
 * Holds a single relationship, always `rId1`, which is the id the workbook uses for its sheet. The
 * target is relative to the folder of the part it belongs to: `worksheets/sheet1.xml` means
 * `xl/worksheets/sheet1.xml`.
 */
function relations(kind: string, target: string): string {
  return (
    `<Relationships xmlns="${PACKAGE}/relationships">` +
    `<Relationship Id="rId1" Type="${OFFICE}/${kind}" Target="${target}"/></Relationships>`
  )
}

/**
 * The ampersand goes first; otherwise `<` would become `&lt;` and then `&amp;lt;`.
 */
function escape(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
}

/** A letter: lines that begin with `# ` are headings. */
export function wordFile(lines: string[]): Uint8Array {
  const paragraphs = lines.map((line) => {
    const isHeading = line.startsWith('# ')
    // Word counts this size in half points, so 32 is 16 points.
    const look = isHeading ? '<w:rPr><w:b/><w:sz w:val="32"/></w:rPr>' : ''
    return `<w:p><w:r>${look}<w:t>${escape(isHeading ? line.slice(2) : line)}</w:t></w:r></w:p>`
  })
  const namespace = 'xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"'
  return pack({
    path: 'word/document.xml',
    type: 'wordprocessingml.document.main',
    xml: `<w:document ${namespace}><w:body>${paragraphs.join('')}</w:body></w:document>`,
  })
}

export function spreadsheetFile(name: string, rows: (string | number)[][]): Uint8Array {
  const main = 'xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main"'
  // Numbers stay numbers for Excel. Text is written inside its cell, which spares a separate part
  // for shared strings.
  const cell = (value: string | number) =>
    typeof value === 'number'
      ? `<c><v>${value}</v></c>`
      : `<c t="inlineStr"><is><t>${escape(value)}</t></is></c>`
  const table = rows.map((row) => `<row>${row.map(cell).join('')}</row>`).join('')
  const workbook = {
    path: 'xl/workbook.xml',
    type: 'spreadsheetml.sheet.main',
    xml: `<workbook ${main} xmlns:r="${OFFICE}"><sheets><sheet name="${name}" sheetId="1" r:id="rId1"/></sheets></workbook>`,
  }
  const sheet = {
    path: 'xl/worksheets/sheet1.xml',
    type: 'spreadsheetml.worksheet',
    xml: `<worksheet ${main}><sheetData>${table}</sheetData></worksheet>`,
  }
  return pack(workbook, [sheet], {
    'xl/_rels/workbook.xml.rels': relations('worksheet', 'worksheets/sheet1.xml'),
  })
}
