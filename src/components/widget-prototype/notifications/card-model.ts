import { cardContent } from '@/components/notifications/card-content'
import { t, type TextKey } from '@/i18n'
import type { SessionAlertType } from '@/services/notifications'
import type { ToastPayload } from '@desktop/bridge-records'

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
  const { title, text, action, lingerMs } = cardContent(card, now)
  return {
    ...lookOf(card),
    title,
    body: card.kind === 'session' ? getSessionCardBody(card.notificationType, card.limit) : text,
    actionLabel: action?.label ?? null,
    lingerMs,
  }
}

const lookOf = (card: ToastPayload): Pick<WidgetCardModel, 'category' | 'tone'> =>
  card.kind === 'session'
    ? { category: 'session', tone: SESSION_CARD_TONE[card.notificationType] }
    : CARD_LOOK[card.kind]

const CARD_LOOK = {
  'pre-session': { category: 'reminder', tone: 'info' },
  'start-failed': { category: 'reminder', tone: 'critical' },
  'meeting-detected': { category: 'call', tone: 'info' },
  generic: { category: 'result', tone: 'success' },
} as const

const SESSION_CARD_TONE: Record<SessionAlertType, CardTone> = {
  sessionEndingSoon: 'warning',
  sessionAutoClosed: 'info',
  sessionNoAudio: 'warning',
  sessionNoWords: 'warning',
  sessionPatientNotHeard: 'warning',
  sessionTranscriptionError: 'critical',
  sessionSaveError: 'critical',
}

/** Shorter than the text that comes with the card: it has one line. */
function getSessionCardBody(type: SessionAlertType, limit: string | undefined) {
  if (type === 'sessionAutoClosed' && limit) {
    return t('widget.notifications.sessionAutoClosedBodyWithLimit', { limit })
  }
  const key: TextKey = `widget.notifications.${type}Body`
  return t(key)
}
