import { t } from '@/i18n'
import type { CallPlatform } from '@/services/browser-extension'
import {
  CALL_DOUBT_COPY,
  dismissInAppNotification,
  EXTENSION_CALL_PHASE,
  extensionCallNotificationKey,
  pushInAppNotification,
  SESSION_ALERT_TYPE,
} from '@/services/notifications'
import { closePushNotifications, showSystemOrInAppNotification } from '@/services/push'
import { isInDoubt, type RecordedCall } from './recorded-call'

const phase = EXTENSION_CALL_PHASE.ENDED
const CARD = extensionCallNotificationKey(phase)
/** The system says nothing of a notice that takes the place of another: each question has its own. */
const noticeOf = (doubt: string) => `${CARD}-${doubt}`

/** For a call that has no session yet. */
export function dismissSessionOffer() {
  for (const offer of [EXTENSION_CALL_PHASE.STARTED, EXTENSION_CALL_PHASE.NEEDS_CLICK])
    dismissInAppNotification(extensionCallNotificationKey(offer))
}

/** Asks what there is to ask about the call now, in the place of the question before. */
export function showCallQuestion(call: RecordedCall, platform: CallPlatform | null) {
  for (const doubt of Object.keys(CALL_DOUBT_COPY)) {
    if (doubt !== call) closePushNotifications(noticeOf(doubt)).catch(() => {})
  }
  const card = { kind: 'browser-extension-call', phase, platform } as const
  if (call === 'ended') return pushInAppNotification(card)
  if (!isInDoubt(call)) return dismissInAppNotification(CARD)
  pushInAppNotification({ ...card, doubt: call })
  dismissInAppNotification(SESSION_ALERT_TYPE.sessionNoAudio)
  // Whoever is in the call doesn't see this page.
  const { title, subtitle } = CALL_DOUBT_COPY[call]
  const system = { title: t(title), body: t(subtitle), tag: noticeOf(call), openUrl: location.href }
  void showSystemOrInAppNotification({ system, showInApp: () => {} })
}
