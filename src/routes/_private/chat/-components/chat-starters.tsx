import { PatientStarters } from '@/components/assistant/patient-header/patient-starters'
import { PracticeStarters } from '@/components/assistant/composer/practice-starters'
import type { Patient } from '@/services/patients'

type ChatStartersProps = {
  patientId: number | null
  patient: Patient | undefined
  isDisabled: boolean
  onPick: (text: string) => void
}

/** First questions, asked with one press. */
export function ChatStarters({ patientId, patient, isDisabled, onPick }: ChatStartersProps) {
  if (patientId === null) return <PracticeStarters isDisabled={isDisabled} onPick={onPick} />
  return patient && <PatientStarters patient={patient} isDisabled={isDisabled} onPickStarter={onPick} />
}
