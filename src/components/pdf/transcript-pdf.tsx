import { Text } from '@react-pdf/renderer'
import { t } from '@/i18n'
import { formatDateTime, formatShortDateTime } from '@/i18n/dates'
import { formatPatientName } from '@/services/patients'
import type { Visit } from '@/services/visits'
import { bodyStyles, BrandedPdfDocument } from './branded-pdf-document'

export interface TranscriptPdfProps {
  paragraphs: readonly string[]
  visit: Pick<Visit, 'name' | 'startDate' | 'patient'>
}

export function TranscriptPdf({ paragraphs, visit }: TranscriptPdfProps) {
  const { name, startDate, patient } = visit
  const metadata = [formatPatientName(patient), name && formatDateTime(startDate)]
  return (
    <BrandedPdfDocument
      title={name || formatShortDateTime(startDate)}
      metadata={metadata.some(Boolean) ? metadata : [t('pdf.documentType.transcript')]}
    >
      {paragraphs.map((paragraph, index) => (
        <Text key={index} style={[bodyStyles.text, bodyStyles.paragraph]}>
          {paragraph}
        </Text>
      ))}
    </BrandedPdfDocument>
  )
}
