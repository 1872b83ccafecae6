import { toast } from 'sonner'
import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useUpdateVisit, visitFailureText } from '@/services/visits'

/** Gives a visit its patient, and says how that went. */
export function useLinkPatient(visitId: number, surface: string, texts: { success: string; error: string }) {
  const { mutateAsync: updateVisit, isPending } = useUpdateVisit()
  async function linkPatient(patientId: number, isNew: boolean) {
    try {
      await updateVisit({ id: visitId, patientId })
      track(ANALYTICS_EVENT.PATIENT_LINKED, { surface, patient_created_link_inline: isNew })
      toast.success(texts.success)
    } catch (error) {
      toast.error(visitFailureText(error, texts.error))
    }
  }
  return { linkPatient, isLinking: isPending }
}
