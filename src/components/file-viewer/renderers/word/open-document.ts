import { strToU8, zipSync } from 'fflate'
import { writeHeaders } from './headers'
import { writeNumbers } from './numbering'
import { readEquations, readXml, type Words } from './same-words'
import { rest } from './steps'
import { readStyles, writeLooks } from './styles'
import { writeOut } from './write-out'
import { all, parseXml, valueOf } from './xml'

const MARGINS = ['header', 'footer']
const NOTES = ['footnotes', 'endnotes']

/** The file as the renderer can show it, and the words that its pages must then have. Rests after each long step. */
export async function openDocument(
  files: Record<string, Uint8Array>,
  signal: AbortSignal,
): Promise<{ file: Uint8Array; words: Words }> {
  const parts = new Map<string, Document>()
  const open = (path: string) => {
    const file = files[path]
    const part = parts.get(path) ?? (file && parseXml(file))
    if (part) parts.set(path, part)
    return part
  }
  /** The parts that another one names, by their kinds. */
  const partsOf = (owner: string, kinds: string[]) => {
    const relations = open(owner.replace(/[^/]*$/, '_rels/$&.rels'))
    return all(relations ?? new Document(), 'Relationship').flatMap((relation) => {
      const kind = valueOf(relation, 'Type')?.split('/').at(-1) ?? ''
      if (!kinds.includes(kind)) return []
      const path = new URL(valueOf(relation, 'Target') ?? '', `file:///${owner}`).pathname.slice(1)
      const xml = open(path)
      return xml ? [{ id: valueOf(relation, 'Id') ?? '', kind, path, xml }] : []
    })
  }

  const [main] = partsOf('', ['officeDocument'])
  if (!main) throw new Error('There is no document in the file')
  await rest(signal)
  const [styles] = partsOf(main.path, ['styles'])
  const [numbering] = partsOf(main.path, ['numbering'])
  const margins = partsOf(main.path, MARGINS)
  const notes = partsOf(main.path, NOTES)
  const findInStyle = readStyles(styles?.xml)
  for (const { xml } of [main, ...margins, ...notes]) {
    await rest(signal)
    writeOut(xml)
    await rest(signal)
    writeNumbers(xml, numbering?.xml, findInStyle)
    await rest(signal)
    writeLooks(xml, findInStyle)
  }
  if (styles) writeLooks(styles.xml, findInStyle)
  const shown = writeHeaders(main.xml)
  await rest(signal)
  for (const [path, xml] of parts) files[path] = strToU8(new XMLSerializer().serializeToString(xml))
  // The numbers of lists are text now.
  if (numbering) delete files[numbering.path]

  await rest(signal)
  const textOf = ({ xml }: { xml: Document }) => readXml([xml.documentElement])
  const isShown = ({ id, xml }: { id: string; xml: Document }) => shown.includes(id) && textOf({ xml }) !== ''
  return {
    file: zipSync(files, { level: 0 }),
    words: {
      body: readXml(all(main.xml, 'document > body')),
      notes: readXml(
        NOTES.flatMap((kind) => notesOf(main.xml, kind, notes.find((part) => part.kind === kind)?.xml)),
      ),
      equations: readEquations([main, ...margins, ...notes].map(({ xml }) => xml)),
      margins: margins.map(textOf),
      shownMargins: margins.filter(isShown).map(textOf),
    },
  }
}

/** In the order in which the text comes to them. */
function notesOf(body: Document, kind: string, xml: Document | undefined): Element[] {
  const notes = new Map(all(xml ?? new Document(), `${kind} > *`).map((note) => [valueOf(note, 'id'), note]))
  return all(body, `${kind.slice(0, -1)}Reference`).flatMap(
    (reference) => notes.get(valueOf(reference, 'id')) ?? [],
  )
}
