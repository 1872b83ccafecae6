import type { TextKey } from '@/i18n'
import { hasMeetingAddress, type AgendaSession } from './agenda-sessions'

/** What every place that starts a session has to know. */
export interface SessionStart {
  isSessionLive: boolean
  /** A session is being started or ended. */
  isPending: boolean
  onStart: (session: AgendaSession) => void
}

/** `usual` is what the place says for a session without a meeting. */
export function getStartLabelKey(session: AgendaSession, isSessionLive: boolean, usual: TextKey): TextKey {
  if (isSessionLive) return 'widget.live.endAndStart'
  return hasMeetingAddress(session) ? 'reminders.popup.joinAndStart' : usual
}
