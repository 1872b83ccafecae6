import type { getLiveVisitState } from '@/services/live-session'
import type { SessionAlertType } from '@/services/notifications'
import { isLiveVisitStatus, isRunningVisitStatus } from '@/services/visits/records'

type Session = Pick<ReturnType<typeof getLiveVisitState>, 'visitStatus' | 'saveFailureLocked'>

const factsOf = ({ visitStatus, saveFailureLocked }: Session) => ({
  isOver: !isLiveVisitStatus(visitStatus),
  isRecording: isRunningVisitStatus(visitStatus),
  isResting: !isRunningVisitStatus(visitStatus),
  canBeSaved: !saveFailureLocked,
})
type Fact = keyof ReturnType<typeof factsOf>

const SETTLED_BY: Record<SessionAlertType, readonly Fact[]> = {
  sessionEndingSoon: ['isOver'],
  sessionAutoClosed: [],
  sessionSaveError: ['isOver', 'isRecording', 'canBeSaved'],
  sessionNoAudio: ['isResting'],
  sessionNoWords: ['isResting'],
  sessionPatientNotHeard: ['isResting'],
  sessionTranscriptionError: ['isOver', 'isRecording'],
}

/** Whether this change of the session ends what the alert is about: a card must not send anybody after a past fault. */
export function isAlertSettled(type: SessionAlertType, now: Session, before: Session) {
  const [facts, factsBefore] = [factsOf(now), factsOf(before)]
  return SETTLED_BY[type].some((fact) => facts[fact] && !factsBefore[fact])
}
