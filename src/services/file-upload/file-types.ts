import {
  PATIENT_FILE_CATEGORIES,
  PATIENT_FILE_CATEGORY_MIME_TYPES,
  SPREADSHEET_MIME_TYPE,
  WORD_MIME_TYPE,
  type PatientFileCategory,
} from '@/services/patient-files/records'
import { fileExtension } from '@/utils/file-extension'

/** What is accepted. Browsers name other types for the same file on other systems, so only its name decides. */
const MIME_BY_EXTENSION = new Map([
  ['csv', 'text/csv'],
  ['docx', WORD_MIME_TYPE],
  ['jpeg', 'image/jpeg'],
  ['jpg', 'image/jpeg'],
  ['json', 'application/json'],
  ['markdown', 'text/markdown'],
  ['md', 'text/markdown'],
  ['pdf', 'application/pdf'],
  ['png', 'image/png'],
  ['tif', 'image/tiff'],
  ['tiff', 'image/tiff'],
  ['tsv', 'text/tab-separated-values'],
  ['txt', 'text/plain'],
  ['xlsx', SPREADSHEET_MIME_TYPE],
])

const DATA_FILE_EXTENSIONS = new Set(['csv', 'json', 'tsv', 'xlsx'])

/** For the system's file dialog. */
export const PATIENT_FILE_ACCEPT = [...MIME_BY_EXTENSION.keys()].map((extension) => `.${extension}`).join()

/** For drop zones: each type with its extensions. */
export const PATIENT_FILE_ACCEPT_BY_MIME: Record<string, string[]> = {}
for (const [extension, mimeType] of MIME_BY_EXTENSION) {
  ;(PATIENT_FILE_ACCEPT_BY_MIME[mimeType] ??= []).push(`.${extension}`)
}

type Named = Pick<File, 'name'>

export const mimeTypeForFile = ({ name }: Named) => MIME_BY_EXTENSION.get(fileExtension(name) ?? '')

export function fileCategoryOf(file: Named): PatientFileCategory | undefined {
  const mimeType = mimeTypeForFile(file)
  return PATIENT_FILE_CATEGORIES.find(
    (category) => mimeType && PATIENT_FILE_CATEGORY_MIME_TYPES[category].includes(mimeType),
  )
}

/** Read as data and not page by page. */
export const isDataFile = ({ name }: Named) => DATA_FILE_EXTENSIONS.has(fileExtension(name) ?? '')
