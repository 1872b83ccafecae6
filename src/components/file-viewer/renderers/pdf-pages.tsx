import { openPdf } from '@/utils/files/open-pdf'
import { PdfPage } from './pdf-page'
import { PrintedPdf } from './printed-pdf'
import type { RendererProps } from './renderer-props'
import { useReading, type ReadContent } from './use-reading'

type PdfDocument = Awaited<ReturnType<typeof openPdf>>

interface OpenDocument {
  document: PdfDocument
  /** Height by width of the first page; most others are the same. */
  shape: number
}

const openDocument: ReadContent<OpenDocument> = async (blob, { signal }) => {
  const document = await openPdf(blob, signal)
  const { width, height } = (await document.getPage(1)).getViewport({ scale: 1 })
  return { document, shape: height / width }
}

export function PdfPages({ blob, isCompact, width, loading, fallback }: RendererProps) {
  const reading = useReading(blob, isCompact, openDocument)
  if (reading.status === 'working') return loading
  if (reading.status === 'failed') return fallback
  const { document, shape } = reading.content
  return (
    <>
      {!isCompact && <PrintedPdf document={document} />}
      <div className="grid justify-center gap-4 print:block print:peer-[:not(:empty)]:hidden">
        {Array.from({ length: isCompact ? 1 : document.numPages }, (_, index) => (
          <PdfPage key={index} document={document} number={index + 1} width={width} usualShape={shape} />
        ))}
      </div>
    </>
  )
}
