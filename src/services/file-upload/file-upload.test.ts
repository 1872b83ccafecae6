import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { withPlainName } from '@/utils/files/file-name'
import { fileCategoryOf, mimeTypeForFile } from './file-types'
import { estimatePageCount } from './page-estimate'
import { toUploadError } from './upload-errors'
import { uploadPatientFile } from './upload-file'

const fileOf = (name: string, size = 0, type = '') => new File(['x'.repeat(size)], name, { type })

test.each([
  { name: 'Scan.PDF', type: 'application/pdf', category: 'pdf' },
  { name: 'letter 1.2.MarkDown', type: 'text/markdown', category: 'text' },
  { name: 'readings.tsv', type: 'text/tab-separated-values', category: 'spreadsheet' },
  { name: 'notes.rtf' },
  { name: 'pdf' },
  { name: 'x.constructor' },
])('$name is $type', ({ name, type, category }) => {
  const file = fileOf(name, 0, 'application/pdf')
  expect([mimeTypeForFile(file), fileCategoryOf(file)]).toEqual([type, category])
})

test.each([
  { name: 'notes.txt', size: 0, pages: 1 },
  { name: 'notes.txt', size: 3_001, pages: 2 },
  { name: 'referral.docx', size: 100_000, pages: 4 },
  { name: 'knee.png', size: 9_000_000, pages: 1 },
  { name: 'readings.csv', size: 9_000, pages: undefined },
])('$name of $size bytes: $pages pages', async ({ name, size, pages }) => {
  expect(await estimatePageCount(fileOf(name, size))).toBe(pages)
})

test('a very large PDF is not opened only to count its pages', async () => {
  const read = vi.fn<() => Promise<ArrayBuffer>>(() => new Promise(() => {}))
  const file = Object.defineProperties(fileOf('scans.pdf'), {
    size: { value: 150_000_000 },
    arrayBuffer: { value: read },
  })
  expect(await estimatePageCount(file)).toBe(3_000)
  expect(read).not.toHaveBeenCalled()
})

test('a name that shows itself turned around is sent as it really reads', () => {
  expect(withPlainName(fileOf('report\u202Efdp.exe', 3, 'text/plain'))).toMatchObject({
    name: 'reportfdp.exe',
    size: 3,
    type: 'text/plain',
  })
})

test('a file of another type is refused before anything is sent', async () => {
  const sent = fakeBackend(() => ({}))
  const failure: unknown = await uploadPatientFile(fileOf('notes.rtf'), 1).catch((error: unknown) => error)
  expect(toUploadError(failure)).toEqual({ code: 'unsupported_file' })
  expect(sent).toEqual([])
})

test.each([
  { status: 409, code: 'patient_file_duplicate', shown: 'patient_file_duplicate' },
  { status: 422, code: 'upload_type_mismatch', shown: 'upload_type_mismatch' },
  { status: 422, code: 'validation_failed', shown: 'unsupported_file' },
  { status: 500, code: 'unsupported_file', shown: 'upload_failed' },
])('$status $code is shown as $shown', async ({ status, code, shown }) => {
  fakeBackend(() => ({ status, code }))
  const failure: unknown = await uploadPatientFile(fileOf('a.txt'), 1).catch((error: unknown) => error)
  expect(toUploadError(failure)).toEqual({ code: shown })
})
