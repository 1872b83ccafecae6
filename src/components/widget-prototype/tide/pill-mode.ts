import { DICTATE_STATE, IDLE_DICTATE_ACTIVITY } from '@desktop/dictate-defaults'
import type { DictateActivity } from '@desktop/bridge-records'
import type { WidgetLiveSession } from '../session/use-widget-live-session'

/** What the pill shows; always derived from what goes on. */
export type PillMode = 'idle' | 'dictation' | 'handsFree' | LiveStatus
export type LiveStatus = 'starting' | 'recording' | 'paused' | 'ending'

export type WidgetActivity = {
  session: WidgetLiveSession
  isStarting: boolean
  isEnding: boolean
  dictation: DictateActivity
}

export function getPillMode({ session, isStarting, isEnding, dictation }: WidgetActivity): PillMode {
  if (session.status !== 'idle') return isEnding ? 'ending' : session.status
  if (isStarting) return 'starting'
  if (dictation.state === DICTATE_STATE.IDLE) return 'idle'
  return dictation.latched ? 'handsFree' : 'dictation'
}

export const getLiveStatus = (mode: PillMode): LiveStatus | null =>
  mode === 'idle' || mode === 'dictation' || mode === 'handsFree' ? null : mode

/** The text of a finished dictation is pasted by then: beside a session its notice would only be in the way. */
export function maskDoneDictation({ session, isStarting, dictation }: Omit<WidgetActivity, 'isEnding'>) {
  const isLive = session.status !== 'idle' || isStarting
  return isLive && dictation.state === DICTATE_STATE.DONE ? IDLE_DICTATE_ACTIVITY : dictation
}
