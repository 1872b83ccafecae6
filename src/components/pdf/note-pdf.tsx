import { getVisitFileTitle } from '@/components/visit-header/visit-title'
import { t } from '@/i18n'
import { formatDate, formatDateTime } from '@/i18n/dates'
import { sortSectionsByOrder } from '@/services/notes'
import { formatPatientName } from '@/services/patients'
import type { NoteSection, Visit } from '@/services/visits'
import { escapeHtml } from '@/utils/markup/escape-html'
import { BrandedPdfDocument } from './branded-pdf-document'
import { NoteHtmlPdf } from './note-html-pdf'

export interface NotePdfProps {
  /** HTML; null for a note of sections. */
  body: string | null
  /** The content of sections is HTML, too. */
  sections: readonly NoteSection[]
  templateName: string | null
  visit: Pick<Visit, 'name' | 'startDate' | 'patient'>
}

const toHtml = ({ name, content }: NoteSection) => `<h2>${escapeHtml(name)}</h2>${content}`

export function NotePdf({ body, sections, templateName, visit }: NotePdfProps) {
  const { name, startDate, patient } = visit
  const metadata = [
    formatPatientName(patient),
    patient?.dateOfBirth && `${t('pdf.dateOfBirthShort')} ${formatDate(patient.dateOfBirth)}`,
    name && formatDateTime(startDate),
    templateName,
  ]
  return (
    <BrandedPdfDocument
      title={getVisitFileTitle(visit)}
      metadata={metadata.some(Boolean) ? metadata : [t('pdf.documentType.note')]}
    >
      <NoteHtmlPdf html={body ?? sortSectionsByOrder(sections).map(toHtml).join('')} />
    </BrandedPdfDocument>
  )
}
