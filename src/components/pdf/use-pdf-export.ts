import { useState } from 'react'
import { toast } from 'sonner'
import { getVisitFileTitle } from '@/components/visit-header/visit-title'
import { t, type TextKey } from '@/i18n'
import type { Visit } from '@/services/visits'
import type { NotePdfProps } from './note-pdf'
import { buildPdfFileName, savePdfBlob } from './save-pdf'
import type { TranscriptPdfProps } from './transcript-pdf'

/** `export…` answer whether a file was saved. A second press while one is made does nothing. */
export function usePdfExport() {
  const [isExporting, setExporting] = useState(false)

  async function save(
    render: () => Promise<Blob>,
    documentType: TextKey,
    visit: Pick<Visit, 'name' | 'startDate'>,
  ) {
    if (isExporting) return false
    setExporting(true)
    try {
      const fileName = buildPdfFileName(t(documentType), getVisitFileTitle(visit))
      const outcome = await savePdfBlob(await render(), fileName)
      if (outcome === 'saved') toast.success(t('pdf.success'))
      return outcome === 'saved'
    } catch {
      toast.error(t('pdf.error'))
      return false
    } finally {
      setExporting(false)
    }
  }

  async function exportNote(note: NotePdfProps) {
    if (!note.body?.trim() && note.sections.length === 0) return false
    const render = async () => (await import('./render-pdf')).renderNotePdf(note)
    return save(render, 'pdf.documentType.note', note.visit)
  }

  async function exportTranscript(transcript: TranscriptPdfProps) {
    if (transcript.paragraphs.length === 0) return false
    const render = async () => (await import('./render-pdf')).renderTranscriptPdf(transcript)
    return save(render, 'pdf.documentType.transcript', transcript.visit)
  }

  return { isExporting, exportNote, exportTranscript }
}
