import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import type { InstantSessionType } from '@/services/browser-extension'
import {
  buildReminderPopupText,
  CALL_DOUBT_COPY,
  SESSION_ALERT_TIMEOUTS_MS,
  type ExtensionCallPhase,
  type InAppNotification,
} from '@/services/notifications'
import { NOTIFICATION_AUTO_DISMISS_MS } from '@/utils/times/notification-timing'
import type { CardRecord } from '@desktop/bridge-records'

/** Every card that there is, whether the page or the shell has reason for it. */
export type Card = InAppNotification | CardRecord

export interface CardContent {
  title: string
  text: string
  /** Null for a card that only tells something. */
  action: { icon: Icon; label: string } | null
  /** Null for a card that stays until it was seen. */
  lingerMs: number | null
}

/** What a card says, and for how long, wherever it is drawn. */
export function cardContent(card: Card, now: Date): CardContent {
  switch (card.kind) {
    case 'pre-session': {
      const { title, subtitle } = buildReminderPopupText(t, card, now)
      return {
        title,
        text: subtitle,
        action: card.meetUrl
          ? { icon: Icons.Video, label: t('reminders.popup.joinAndStart') }
          : { icon: Icons.Mic, label: t('reminders.popup.startSession') },
        lingerMs: NOTIFICATION_AUTO_DISMISS_MS,
      }
    }
    case 'start-failed':
      // The clinician may sit in the meeting and believe that it is recorded.
      return {
        title: t(card.declined ? 'reminders.startFailed.declinedTitle' : 'reminders.startFailed.title'),
        text: (card.event ?? card.visit)?.name || t('reminders.popup.untitled'),
        action: { icon: Icons.Mic, label: t('reminders.startFailed.retry') },
        lingerMs: null,
      }
    case 'meeting-detected':
      return {
        title: t('notch.meetingPrompt.detected'),
        text: card.isSessionOpen ? t('browserExtension.call.endedSubtitle') : card.app,
        action: { icon: Icons.Mic, label: t('notch.meetingPrompt.startSession') },
        // Whoever overlooks it would have the next patient recorded in the session of the last one.
        lingerMs: card.isSessionOpen ? null : NOTIFICATION_AUTO_DISMISS_MS,
      }
    case 'session':
      return {
        title: card.title,
        text: card.body,
        action: null,
        lingerMs: SESSION_ALERT_TIMEOUTS_MS[card.notificationType] ?? null,
      }
    case 'generic':
      return {
        title: card.title,
        text: card.body,
        action: { icon: Icons.ArrowUpRight, label: t('visits.transcriptReadyToast.open') },
        lingerMs: NOTIFICATION_AUTO_DISMISS_MS,
      }
    case 'browser-extension-call': {
      const copy = CALL_POPUP_COPY[card.phase]
      const { title, subtitle } = card.doubt ? CALL_DOUBT_COPY[card.doubt] : copy
      return {
        title: t(title),
        text: t(subtitle),
        action: { icon: card.phase === 'ended' ? Icons.StopCircle : Icons.Mic, label: t(copy.action) },
        lingerMs: null,
      }
    }
    case 'browser-extension-instant-session':
      return {
        title: t('browserExtension.instantSession.title'),
        text: t('browserExtension.instantSession.subtitle', {
          visitType: t(VISIT_TYPE_LABEL_KEY[card.visitType]),
        }),
        action: { icon: Icons.Mic, label: t('browserExtension.call.startRecording') },
        lingerMs: null,
      }
  }
}

const CALL_POPUP_COPY: Record<ExtensionCallPhase, Record<'title' | 'subtitle' | 'action', TextKey>> = {
  started: {
    title: 'browserExtension.call.detectedTitle',
    subtitle: 'browserExtension.call.detectedSubtitle',
    action: 'browserExtension.call.startSession',
  },
  'needs-click': {
    title: 'browserExtension.call.needsClickTitle',
    subtitle: 'browserExtension.call.needsClickSubtitle',
    action: 'browserExtension.call.startRecording',
  },
  ended: {
    title: 'browserExtension.call.endedTitle',
    subtitle: 'browserExtension.call.endedSubtitle',
    action: 'browserExtension.call.endSession',
  },
}

const VISIT_TYPE_LABEL_KEY: Record<InstantSessionType, TextKey> = {
  in_person: 'newVisit.visitTypes.inPerson.label',
  telehealth: 'newVisit.visitTypes.telehealth.label',
  dictation: 'newVisit.visitTypes.dictation.label',
}
