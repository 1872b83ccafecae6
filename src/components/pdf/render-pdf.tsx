import { pdf } from '@react-pdf/renderer'
import { NotePdf, type NotePdfProps } from './note-pdf'
import { fetchFontsFor } from './pdf-fonts'
import { TranscriptPdf, type TranscriptPdfProps } from './transcript-pdf'

// Loaded with the first export: the writer of PDFs is larger than the rest of the page.

export async function renderNotePdf(props: NotePdfProps): Promise<Blob> {
  await fetchFontsFor(printedOf(props))
  return pdf(<NotePdf {...props} />).toBlob()
}

export async function renderTranscriptPdf(props: TranscriptPdfProps): Promise<Blob> {
  await fetchFontsFor(printedOf(props))
  return pdf(<TranscriptPdf {...props} />).toBlob()
}

/** A visit knows much that its documents do not print. */
const printedOf = ({ visit: { name, patient }, ...content }: NotePdfProps | TranscriptPdfProps) => ({
  ...content,
  name,
  patient,
})
