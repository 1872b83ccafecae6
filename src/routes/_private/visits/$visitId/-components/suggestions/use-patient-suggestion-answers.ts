import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { t } from '@/i18n'
import { formatPatientName } from '@/services/patients/records'
import { useDismissPatientSuggestion, useUpdateVisit, type PatientSuggestion } from '@/services/visits'
import { undoable } from '@/utils/undoable'

export type PatientCandidate = NonNullable<PatientSuggestion['candidates']>[number]
type Source = PatientCandidate['source']

const SURFACE = 'session_panel'

interface ChosenPatient extends Pick<PatientCandidate, 'patientId' | 'firstName' | 'lastName' | 'source'> {
  /** Created because of the suggestion. */
  isNew?: boolean
}

/** Links the suggested patient to the visit, or has the suggestion forgotten. */
export function usePatientSuggestionAnswers(visitId: number, candidateCount: number) {
  const { mutateAsync: updateVisit, isPending: isLinking } = useUpdateVisit()
  const { mutateAsync: dismissSuggestion, isPending: isDismissing } = useDismissPatientSuggestion()

  async function link({ patientId, source, isNew = false, ...named }: ChosenPatient) {
    const name = formatPatientName(named) ?? ''
    try {
      await updateVisit({ id: visitId, patientId })
    } catch {
      toast.error(t('visitDetail.patientSuggestion.linkError'))
      return
    }
    track(ANALYTICS_EVENT.PATIENT_SUGGESTION_ACCEPTED, {
      candidate_count: candidateCount,
      kind: isNew ? 'new_patient' : 'existing',
      source,
      surface: SURFACE,
    })
    const title = isNew ? 'titleNewPatient' : 'title'
    toast.success(t(`visitDetail.patientSuggestion.linked.${title}`, { name }), {
      description: t('visitDetail.patientSuggestion.linked.description'),
      ...undoable(t('visitDetail.patientSuggestion.linked.undo'), unlink),
    })
  }

  async function unlink() {
    try {
      await updateVisit({ id: visitId, patientId: null })
      track(ANALYTICS_EVENT.PATIENT_UNLINKED, { surface: SURFACE })
    } catch {
      toast.error(t('visitDetail.patientSuggestion.undoError'))
    }
  }

  async function dismiss(source: Source) {
    try {
      await dismissSuggestion(visitId)
      track(ANALYTICS_EVENT.PATIENT_SUGGESTION_DISMISSED, {
        candidate_count: candidateCount,
        source,
        surface: SURFACE,
      })
    } catch {
      toast.error(t('visitDetail.patientSuggestion.dismissError'))
    }
  }

  return { link, dismiss, isLinking, isBusy: isLinking || isDismissing }
}
