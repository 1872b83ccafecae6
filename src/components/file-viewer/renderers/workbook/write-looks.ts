import { SSF } from '@e965/xlsx'
import { unzipSync, zipSync } from 'fflate'
import { escapeHtml } from '@/utils/escape-html'
import { lookOf, mark } from './text-parts'

// Excel's files say in other parts than the cells themselves what is raised or struck out, and the library doesn't read
// those. So the file is first written in a form in which it does.

export function writeLooks(bytes: Uint8Array, maxRows: number): Uint8Array {
  const files = unzipSync(bytes, { filter: ({ name }) => /\.(xml|rels|bin)$/i.test(name) })
  const change = (names: RegExp, write: (xml: string) => string) => {
    for (const [name, file] of Object.entries(files)) {
      if (names.test(name)) files[name] = new TextEncoder().encode(write(new TextDecoder().decode(file)))
    }
  }
  const rules = new Set<string>()
  change(/styles\d*\.xml$/i, (xml) => {
    for (const rule of strikingRules(xml)) rules.add(rule)
    return writeCellLooks(xml)
  })
  change(/sharedStrings\d*\.xml$/i, writePartLooks)
  change(/(?:chart|work)sheets\/[^/]+\.xml$/i, (xml) => {
    const followed = Array.from(
      xml.matchAll(/<(?:\w+:)?cfRule\b[^>]*\bdxfId=["'](\d+)/g),
      ([, rule = '']) => rule,
    )
    // Rules that ask another sheet have their look beside them.
    if (followed.some((rule) => rules.has(rule)) || itemsOf(xml, 'dxf').some(lookOf)) {
      throw new Error('Which cells are struck out is a matter of their values')
    }
    // The scan of a result, or a curve. An empty table would say that there is nothing.
    if (/<(?:\w+:)?drawing\b/.test(xml) && !/<(?:\w+:)?(?:v|is|f)\b/.test(xml)) {
      throw new Error('A sheet holds pictures alone')
    }
    return writeFormulas(writePartLooks(cutAfter(xml, maxRows)))
  })
  change(/drawings\/[^/]+\.xml$/i, (xml) => {
    if (/<a:t>[^<]*[^<\s]/.test(xml)) throw new Error('Words stand beside the cells')
    return xml
  })
  return zipSync(files, { level: 0 })
}

const sectionOf = (xml: string, name: string) =>
  new RegExp(String.raw`<(?<prefix>(?:\w+:)?)${name}\b[^>]*>.*?</\k<prefix>${name}>`, 's').exec(xml)?.[0] ??
  ''
const itemsOf = (section: string, name: string) =>
  section.match(
    new RegExp(String.raw`<(?<prefix>(?:\w+:)?)${name}\b(?:[^>]*/>|.*?</\k<prefix>${name}>)`, 'gs'),
  ) ?? []

const strikingRules = (styles: string) =>
  itemsOf(sectionOf(styles, 'dxfs'), 'dxf').flatMap((rule, index) => (lookOf(rule) ? [String(index)] : []))

const numberOf = (tag: string, name: string) =>
  Number(new RegExp(String.raw`\b${name}=["'](\d+)`).exec(tag)?.[1] ?? 0)

/** The look of a cell's letters is written into the format of its number, which the library hands on. */
function writeCellLooks(styles: string): string {
  const looks = itemsOf(sectionOf(styles, 'fonts'), 'font').map(lookOf)
  if (!looks.some(Boolean)) return styles
  const formats = new Map(
    itemsOf(sectionOf(styles, 'numFmts'), 'numFmt').map((format) => [
      numberOf(format, 'numFmtId'),
      /\bformatCode=(["'])(.*?)\1/s.exec(format)?.[2] ?? 'General',
    ]),
  )
  const added = new Map<string, number>()
  const cells = sectionOf(styles, 'cellXfs')
  const written = cells.replaceAll(/<(?:\w+:)?xf\b[^>]*>/g, (cell) => {
    const look = looks[numberOf(cell, 'fontId')]
    if (!look) return cell
    const id = numberOf(cell, 'numFmtId')
    const code = mark('', look) + (formats.get(id) ?? escapeHtml(String(SSF.get_table()[id] ?? 'General')))
    const newId = added.get(code) ?? FIRST_NEW_FORMAT + added.size
    added.set(code, newId)
    return cell.replace(/\snumFmtId=(["']).*?\1/, '').replace(/(?=\/?>$)/, ` numFmtId="${newId}"`)
  })
  const own = Array.from(
    added,
    ([code, id]) => `<numFmt numFmtId="${id}" formatCode="${code.replaceAll('"', '&quot;')}"/>`,
  )
  const old = itemsOf(sectionOf(styles, 'numFmts'), 'numFmt')
  return styles
    .replace(cells, () => written)
    .replace(sectionOf(styles, 'numFmts'), '')
    .replace(
      /<(?:\w+:)?styleSheet\b[^>]*>/,
      (start) => `${start}<numFmts>${[...old, ...own].join('')}</numFmts>`,
    )
}

const FIRST_NEW_FORMAT = 10_000

/** Each part of a text may have letters of its own. */
const writePartLooks = (xml: string) =>
  xml.replaceAll(/<((?:\w+:)?)r>.*?<\/\1r>/gs, (part, prefix: string) =>
    part.includes(`<${prefix}rPr`)
      ? part.replace(
          /(<(?:\w+:)?t\b[^>]*>)(.*?)(?=<\/)/s,
          (_, start: string, text: string) => start + mark(text, lookOf(part)),
        )
      : part,
  )

/** The library takes a formula that nobody has worked out yet for a zero. */
const writeFormulas = (sheet: string) =>
  sheet.replaceAll(
    /<((?:\w+:)?)c\b((?:(?!\st=)[^>])*)>(?=\s*<\1f\b)(.*?)<\/\1c>/gs,
    (cell, prefix: string, about: string, content: string) =>
      /<(?:\w+:)?v>[^<]/.test(content) ? cell : `<${prefix}c${about} t="n">${content}</${prefix}c>`,
  )

/** It looks through all rows, also those that nobody will see. */
function cutAfter(sheet: string, rows: number): string {
  const row = /<((?:\w+:)?)row\b/g
  for (let count = 0; count <= rows; count += 1) if (!row.exec(sheet)) return sheet
  const [, prefix = ''] = /<((?:\w+:)?)sheetData\b/.exec(sheet) ?? []
  return `${sheet.slice(0, row.lastIndex).replace(/<[^<]*$/, '')}</${prefix}sheetData></${prefix}worksheet>`
}
