import { pdf } from '@react-pdf/renderer'
import { NotePdf, type NotePdfProps } from './note-pdf'
import { TranscriptPdf, type TranscriptPdfProps } from './transcript-pdf'

// Loaded with the first export: the writer of PDFs is larger than the rest of the page.

export const renderNotePdf = (props: NotePdfProps) => pdf(<NotePdf {...props} />).toBlob()
export const renderTranscriptPdf = (props: TranscriptPdfProps) => pdf(<TranscriptPdf {...props} />).toBlob()
