import { useNavigate, useRouter } from '@tanstack/react-router'
import type { TextKey } from '@/i18n'
import { checkMicBeforeStart } from '@/services/microphone'
import { useAskBeforeSessionStart } from '@/services/notifications'
import { releasePatientCapture, useRequestPatientAudio } from '@/services/patient-audio'
import { mayLeavePage } from '@/services/unfinished-work'
import { useUpdateVisit, type Visit } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { assertNoOtherSession, beginRecording } from './begin-recording'

export interface StartSessionOptions {
  analyticsSource?: Source
  /** Nobody is at the screen: ask nothing. */
  unattended?: boolean
  /** Around every wait for the clinician's answer, also to the browser. */
  onAwaitingClinician?: (question: TextKey) => void
  onClinicianAnswered?: () => void
}

const sessionPage = (visitId: number) =>
  ({ to: '/visits/$visitId/session', params: { visitId: String(visitId) } }) as const

/** Nothing waits for the page: something half typed may hold it back with a question, and the session records meanwhile. */
export function useOpenSessionPage() {
  const navigate = useNavigate()
  return (visitId: number) => void navigate(sessionPage(visitId))
}

/** To be asked before anything starts whose session page then opens. A visit that is to be made has no id yet. */
export function useMayOpenSessionPage() {
  const router = useRouter()
  return async (visitId?: number) => {
    const isOpen =
      visitId !== undefined &&
      router.buildLocation(sessionPage(visitId)).pathname === router.state.location.pathname
    return isOpen || mayLeavePage()
  }
}

/**
 * Starts a visit that exists: the questions to the clinician come first, then the microphone, then the recording.
 * True when the visit's session page was opened, also when only to say that the microphone is blocked; false when
 * the clinician decided not to start. Rejects when the start failed.
 */
export function useStartVisitSession() {
  const askBeforeSessionStart = useAskBeforeSessionStart()
  const requestPatientAudio = useRequestPatientAudio()
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const openSessionPage = useOpenSessionPage()

  return async (visit: Pick<Visit, 'id' | 'visitType'>, options: StartSessionOptions = {}) => {
    const openPage = () => {
      openSessionPage(visit.id)
      return true
    }
    if (hasLiveVisit(visit.id)) return openPage()
    assertNoOtherSession(visit.id)
    // Whoever is called back to questions has joined a meeting with the start.
    if (!options.unattended) await askBeforeSessionStart(options.onAwaitingClinician !== undefined)
    if (!(await requestPatientAudio(visit, options))) return false
    options.onAwaitingClinician?.('microphone.permissionDialog.title')
    const isMicBlocked = await checkMicBeforeStart(visit.id)
    options.onClinicianAnswered?.()
    if (isMicBlocked) {
      releasePatientCapture(visit.id)
      return openPage()
    }
    await beginRecording({ visitId: visit.id, analyticsSource: options.analyticsSource, updateVisit })
    return openPage()
  }
}
