import { StyleSheet, Text } from '@react-pdf/renderer'
import { Fragment } from 'react'
import { getVisitFileTitle } from '@/components/visit-header/visit-title'
import { t } from '@/i18n'
import { formatDate, formatDateTime } from '@/i18n/dates'
import { sortSectionsByOrder } from '@/services/notes'
import { formatPatientName } from '@/services/patients'
import type { NoteSection, Visit } from '@/services/visits'
import { BrandedPdfDocument } from './branded-pdf-document'
import { LINES_BELOW_HEADING, NoteHtmlPdf } from './note-html-pdf'
import { PDF_FONT } from './pdf-fonts'

export interface NotePdfProps {
  /** HTML; null for a note of sections. */
  body: string | null
  /** The content of sections is HTML, too. */
  sections: readonly NoteSection[]
  templateName: string | null
  visit: Pick<Visit, 'name' | 'startDate' | 'patient'>
}

const styles = StyleSheet.create({
  name: { marginTop: 2, marginBottom: 6, fontFamily: PDF_FONT.BOLD, fontSize: 13 },
})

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
      {body === null ? (
        sortSectionsByOrder(sections).map((section) => (
          // Without a box: the first text in one is left at the end of a page, whatever follows.
          <Fragment key={section.id}>
            <Text style={styles.name} minPresenceAhead={LINES_BELOW_HEADING}>
              {section.name}
            </Text>
            <NoteHtmlPdf html={section.content} />
          </Fragment>
        ))
      ) : (
        <NoteHtmlPdf html={body} />
      )}
    </BrandedPdfDocument>
  )
}
