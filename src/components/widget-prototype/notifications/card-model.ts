import { t, type TextKey } from '@/i18n'
import { buildReminderPopupText, SESSION_ALERT_TIMEOUTS_MS } from '@/services/notifications'
import { NOTIFICATION_AUTO_DISMISS_MS } from '@/utils/notification-timing'
import type { SessionNotificationType, ToastPayload } from '@desktop/bridge-records'

export type CardTone = 'critical' | 'info' | 'success' | 'warning'
export type CardCategory = 'call' | 'reminder' | 'result' | 'session'

/** What a card of the shell looks like beside the pill. */
export interface WidgetCardModel {
  /** Of this showing: the same card, sent again, is a new one. */
  id: string
  category: CardCategory
  tone: CardTone
  title: string
  body: string
  /** Null for a card that only tells something. */
  actionLabel: string | null
  /** Null for a card that stays until it was seen. */
  lingerMs: number | null
}

export function toCardModel(card: ToastPayload, now: Date): Omit<WidgetCardModel, 'id'> {
  switch (card.kind) {
    case 'pre-session': {
      const { title, subtitle } = buildReminderPopupText(t, card, now)
      return {
        category: 'reminder',
        tone: 'info',
        title,
        body: subtitle,
        actionLabel: t(card.meetUrl ? 'reminders.popup.joinAndStart' : 'reminders.popup.startSession'),
        lingerMs: NOTIFICATION_AUTO_DISMISS_MS,
      }
    }
    case 'start-failed':
      return {
        category: 'reminder',
        tone: 'critical',
        title: t('reminders.startFailed.title'),
        body: card.event.name || t('reminders.popup.untitled'),
        actionLabel: t('reminders.startFailed.retry'),
        lingerMs: null,
      }
    case 'meeting-detected':
      return {
        category: 'call',
        tone: 'info',
        title: t('notch.meetingPrompt.detected'),
        body: card.app,
        actionLabel: t('notch.meetingPrompt.startSession'),
        lingerMs: NOTIFICATION_AUTO_DISMISS_MS,
      }
    case 'session':
      return {
        category: 'session',
        tone: SESSION_CARD_TONE[card.notificationType],
        title: card.title,
        body: getSessionCardBody(card.notificationType, card.limit),
        actionLabel: null,
        lingerMs: SESSION_ALERT_TIMEOUTS_MS[card.notificationType] ?? null,
      }
    case 'generic':
      return {
        category: 'result',
        tone: 'success',
        title: card.title,
        body: card.body,
        actionLabel: t('visits.transcriptReadyToast.open'),
        lingerMs: NOTIFICATION_AUTO_DISMISS_MS,
      }
  }
}

const SESSION_CARD_TONE: Record<SessionNotificationType, CardTone> = {
  sessionEndingSoon: 'warning',
  sessionAutoClosed: 'info',
  sessionNoAudio: 'warning',
  sessionTranscriptionError: 'critical',
  sessionSaveError: 'critical',
}

/** Shorter than the text that comes with the card: it has one line. */
function getSessionCardBody(type: SessionNotificationType, limit: string | undefined) {
  if (type === 'sessionAutoClosed' && limit) {
    return t('widget.notifications.sessionAutoClosedBodyWithLimit', { limit })
  }
  const key: TextKey = `widget.notifications.${type}Body`
  return t(key)
}
