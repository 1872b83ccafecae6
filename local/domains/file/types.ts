import { z } from 'zod'

export const fileCategory = z.enum(['pdf', 'word', 'spreadsheet', 'text', 'image'])
type Category = z.infer<typeof fileCategory>

/** What is accepted, by the end of its name. */
const KINDS: Record<string, [category: Category, mimeType: string]> = {
  csv: ['spreadsheet', 'text/csv'],
  docx: ['word', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  jpeg: ['image', 'image/jpeg'],
  jpg: ['image', 'image/jpeg'],
  json: ['text', 'application/json'],
  markdown: ['text', 'text/markdown'],
  md: ['text', 'text/markdown'],
  pdf: ['pdf', 'application/pdf'],
  png: ['image', 'image/png'],
  tif: ['image', 'image/tiff'],
  tiff: ['image', 'image/tiff'],
  tsv: ['spreadsheet', 'text/tab-separated-values'],
  txt: ['text', 'text/plain'],
  xlsx: ['spreadsheet', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
}

export const isOfCategory = (type: string, category: Category) =>
  Object.values(KINDS).some(([itsCategory, mimeType]) => itsCategory === category && mimeType === type)

/** The type that the extension of a name stands for; undefined for files that are not accepted. */
export function mimeTypeOf(name: string): string | undefined {
  return KINDS[/\.([^.]+)$/.exec(name)?.[1]?.toLowerCase() ?? '']?.[1]
}
