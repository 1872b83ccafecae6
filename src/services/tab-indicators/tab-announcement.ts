import { t, type TextKey } from '@/i18n'
import { isErrorSessionAlert, type InAppNotification } from '@/services/notifications'
import type { FaviconKind } from './favicon'
import { TAB_SIGNAL, type TabSignal } from './tab-signals'

export interface TabAnnouncement {
  label: string
  badge: FaviconKind
}

type Rule = {
  signal?: TabSignal
  notification?: (notification: InAppNotification) => boolean
  label: TextKey
  badge: FaviconKind
}

const isStoppedRecording = (notification: InAppNotification) =>
  (notification.kind === 'session' && isErrorSessionAlert(notification.notificationType)) ||
  (notification.kind === 'start-failed' && !notification.declined)

/** The most urgent first. */
const RULES: Rule[] = [
  {
    signal: TAB_SIGNAL.microphoneInterruption,
    label: 'visits.interruption.reasons.microphone.statusLabel',
    badge: 'microphoneOff',
  },
  {
    signal: TAB_SIGNAL.networkInterruption,
    label: 'visits.interruption.reasons.network.statusLabel',
    badge: 'destructive',
  },
  {
    signal: TAB_SIGNAL.serverInterruption,
    label: 'visits.interruption.reasons.server.statusLabel',
    badge: 'destructive',
  },
  {
    signal: TAB_SIGNAL.recordingStopped,
    notification: isStoppedRecording,
    label: 'tabAnnouncements.recordingStopped',
    badge: 'destructive',
  },
  {
    signal: TAB_SIGNAL.patientAudioStopped,
    label: 'tabAnnouncements.patientAudioStopped',
    badge: 'destructive',
  },
  { signal: TAB_SIGNAL.notRecording, label: 'tabAnnouncements.notRecording', badge: 'destructive' },
  {
    notification: ({ kind }) => kind === 'pre-session',
    label: 'tabAnnouncements.startsSoon',
    badge: 'brand',
  },
]

/** The one thing that the tab says, of all that is going on. */
export function pickTabAnnouncement(
  notifications: readonly InAppNotification[],
  signals: ReadonlySet<TabSignal>,
): TabAnnouncement | null {
  const rule = RULES.find(
    ({ signal, notification }) =>
      (signal && signals.has(signal)) || (notification && notifications.some(notification)),
  )
  return rule ? { label: t(rule.label), badge: rule.badge } : null
}
