const WORD = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'
const SPREADSHEET = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

const MIME_TYPES: Record<string, string> = {
  csv: 'text/csv',
  docx: WORD,
  jpeg: 'image/jpeg',
  jpg: 'image/jpeg',
  json: 'application/json',
  markdown: 'text/markdown',
  md: 'text/markdown',
  pdf: 'application/pdf',
  png: 'image/png',
  tif: 'image/tiff',
  tiff: 'image/tiff',
  tsv: 'text/tab-separated-values',
  txt: 'text/plain',
  xlsx: SPREADSHEET,
}

export const FILE_CATEGORIES = {
  pdf: ['application/pdf'],
  word: [WORD],
  spreadsheet: [SPREADSHEET, 'text/csv', 'text/tab-separated-values'],
  text: ['text/plain', 'text/markdown', 'application/json'],
  image: ['image/png', 'image/jpeg', 'image/tiff'],
}

/** The type that the extension of a name stands for; undefined for files that are not accepted. */
export function mimeTypeOf(name: string): string | undefined {
  return MIME_TYPES[/\.([^.]+)$/.exec(name)?.[1]?.toLowerCase() ?? '']
}
