import { useNavigate } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { transcriptionEngine } from '@/services/transcription'
import { useUpdateVisit } from '@/services/visits'
import { pause } from '@/utils/waiting'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { completeVisit } from './complete-visit'

/** Whoever asks from a call waits no longer. */
const ANSWER_TIME_MS = 12_000

export function canEndLiveVisit() {
  const { completionInProgress, saveFailureLocked } = getLiveVisitState()
  return hasLiveVisit() && !completionInProgress && !saveFailureLocked
}

/**
 * Ends the visit from outside its session page and opens it. True once the backend has it, or only the last words are
 * still to come: nobody is heard any more, and the rest goes on by itself. False when the session goes on.
 */
export function useEndLiveVisit() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const navigate = useNavigate()

  async function end(visitId: number, signal: AbortSignal) {
    try {
      if (!navigator.onLine) throw new Error('The last words could not be had')
      await completeVisit({ visitId, updateVisit, signal })
    } catch {
      toast.error(t('browserExtension.call.endError'))
      return false
    }
    // Whoever asks from a call doesn't wait: something half typed may hold the page back.
    void navigate({ to: '/visits/$visitId', params: { visitId: String(visitId) } })
    return true
  }

  return async (): Promise<boolean> => {
    const { visitId } = getLiveVisitState()
    if (visitId === null || !canEndLiveVisit()) return false
    const calledOff = new AbortController()
    const ended = end(visitId, calledOff.signal)
    const isLate = await Promise.race([ended.then(() => false), pause(ANSWER_TIME_MS).then(() => true)])
    if (isLate && !transcriptionEngine.canStart()) return true
    // What is refused must not happen later.
    if (isLate) calledOff.abort()
    return ended
  }
}
