import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { useUpdateVisit } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { completeVisit } from './complete-visit'

/** Whoever asks from a call is answered by then, and what was refused must not happen later. */
const END_TIME_LIMIT_MS = 12_000

export function canEndLiveVisit() {
  const { completionInProgress, saveFailureLocked } = getLiveVisitState()
  return hasLiveVisit() && !completionInProgress && !saveFailureLocked
}

/** Ends the visit from outside its session page and opens it. True once the backend has it; else the session goes on. */
export function useEndLiveVisit() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const navigate = useNavigate()
  return async (): Promise<boolean> => {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !canEndLiveVisit()) return false
    try {
      if (!navigator.onLine) throw new Error('The last words could not be had')
      await completeVisit({ visitId, updateVisit, signal: AbortSignal.timeout(END_TIME_LIMIT_MS) })
    } catch {
      toast.error(t('browserExtension.call.endError'))
      return false
    }
    // Whoever asks from a call doesn't wait: something half typed may hold the page back.
    void navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
    return true
  }
}
