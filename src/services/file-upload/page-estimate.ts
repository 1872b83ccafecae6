import { isDataFile, mimeTypeForFile } from './file-types'

const BYTES_PER_PAGE = { pdf: 50_000, office: 30_000, text: 3_000 }
const COUNTING_LIMIT_MS = 20_000
/** Counting takes several times the memory of the file, and a few files are counted at once. */
const MAX_COUNTED_BYTES = 50 * 1024 * 1024

/** How many pages the assistant will have to read; undefined for data, which has none. */
export async function estimatePageCount(file: File): Promise<number | undefined> {
  const type = mimeTypeForFile(file)
  if (isDataFile(file) || !type) return undefined
  if (type === 'application/pdf') return countPdfPages(file)
  if (type.startsWith('image/')) return 1
  return pagesBySize(file, type.startsWith('text/') ? BYTES_PER_PAGE.text : BYTES_PER_PAGE.office)
}

const pagesBySize = ({ size }: File, bytesPerPage: number) => Math.max(1, Math.ceil(size / bytesPerPage))

async function countPdfPages(file: File): Promise<number> {
  if (file.size > MAX_COUNTED_BYTES) return pagesBySize(file, BYTES_PER_PAGE.pdf)
  const counting = new AbortController()
  const limit = setTimeout(() => counting.abort(), COUNTING_LIMIT_MS)
  try {
    const { openPdf } = await import('@/utils/files/open-pdf')
    const { numPages } = await openPdf(file, counting.signal)
    return Math.max(1, numPages)
  } catch {
    return pagesBySize(file, BYTES_PER_PAGE.pdf)
  } finally {
    clearTimeout(limit)
    counting.abort()
  }
}
