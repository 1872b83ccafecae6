import type { World } from '../../../core/world/world.ts'
import { readDocument } from '../../../scripts/read-document.ts'
import type { StoredPatientFile } from '../../file/stored.ts'
import type { StoredPatient } from '../../patient/stored.ts'
import { newSource, type Fact, type Source } from './fact.ts'

const MOST_PAGES = 12
const PLAIN_TEXT = /\.(csv|tsv|txt|md|markdown|json)$/i

export const filesOf = (world: World, patient: StoredPatient): StoredPatientFile[] =>
  world
    .collection('patient_files')
    .filter(({ patient_id }) => patient_id === patient.id)
    .toSorted((a, b) => Date.parse(b.uploaded_at) - Date.parse(a.uploaded_at))

const bytesOf = (world: World, id: string) => world.collection('uploads').get(id)?.content?.bytes

/** The text of a file; undefined while it is being read, or when it cannot be. */
export function plainTextOf(world: World, { id, name, state }: StoredPatientFile): string | undefined {
  const bytes = state === 'ready' && PLAIN_TEXT.test(name) ? bytesOf(world, id) : undefined
  return bytes && new TextDecoder().decode(bytes)
}

export function fileSource({ id, name, uploaded_at, mime_type }: StoredPatientFile): Source {
  const isData = /csv|sheet|separated/.test(mime_type)
  return newSource({
    id: `file-${id}`,
    kind: isData ? 'data_file' : 'other',
    document_id: id,
    file_id: id,
    label: name,
    date: uploaded_at.slice(0, 10),
  })
}

/** Longer documents are read only when somebody asks about them. */
export const isShort = ({ page_estimate }: StoredPatientFile): boolean => (page_estimate ?? 1) <= MOST_PAGES

/** The lines of a document. */
export async function documentFacts(world: World, file: StoredPatientFile): Promise<Fact[]> {
  const bytes = file.state === 'ready' ? bytesOf(world, file.id) : undefined
  const text =
    plainTextOf(world, file) ?? (bytes && (await readDocument(file.name, new Uint8Array(bytes)))) ?? ''
  const lines = text
    .split('\n')
    .map((line) =>
      line
        .replace(/^[#>\-*\s]+/, '')
        .replaceAll('**', '')
        .trim(),
    )
    .filter((line) => line.length > 2)
  return [...new Set(lines)].map((line, index) => ({
    text: line,
    heading: file.name,
    source: { ...fileSource(file), id: `file-${file.id}-${index + 1}`, passage: line },
  }))
}
