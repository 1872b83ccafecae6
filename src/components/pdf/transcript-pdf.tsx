import { getVisitFileTitle } from '@/components/visit-header/visit-title'
import { t } from '@/i18n'
import { formatDateTime } from '@/i18n/dates'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'
import { bodyStyles, BrandedPdfDocument } from './branded-pdf-document'
import { WrittenText } from './written-text'

export interface TranscriptPdfProps {
  paragraphs: readonly string[]
  visit: Pick<Visit, 'name' | 'startDate' | 'patient'>
}

export function TranscriptPdf({ paragraphs, visit }: TranscriptPdfProps) {
  const { name, startDate, patient } = visit
  const metadata = [formatPatientName(patient), name && formatDateTime(startDate)]
  return (
    <BrandedPdfDocument
      title={getVisitFileTitle(visit)}
      metadata={metadata.some(Boolean) ? metadata : [t('pdf.documentType.transcript')]}
    >
      {paragraphs.map((paragraph, index) => (
        <WrittenText key={index} words={paragraph} style={[bodyStyles.text, bodyStyles.paragraph]}>
          {paragraph}
        </WrittenText>
      ))}
    </BrandedPdfDocument>
  )
}
