import { CRITICAL_EXTENSION_ALERTS, EXTENSION_ALERT } from '@/services/browser-extension/constants'
import type { ExtensionAlertKind } from '@/services/browser-extension/types'
import type { PopupAlert } from '../../shared/messages'

const MINUTE_MS = 60_000

/** An alert that a page handed over; the newest of each kind counts. */
export interface ReceivedAlert extends Omit<PopupAlert, 'cause'> {
  receivedAt: number
  /** Who was signed in. */
  userId?: number
}

interface Relevance {
  /** Whether it matters while a session is live, or while none is. */
  inSession: boolean
  endsAt: (alert: ReceivedAlert) => number
}

/** The most pressing first. An interruption goes before them all: it is no message, it is how the session stands. */
const RELEVANCE: Record<Exclude<ExtensionAlertKind, 'interrupted'>, Relevance> = {
  'no-audio': { inSession: true, endsAt: afterReceipt(2) },
  'transcription-error': { inSession: true, endsAt: afterReceipt(10) },
  'save-error': { inSession: true, endsAt: afterReceipt(10) },
  'session-ending-soon': { inSession: true, endsAt: ({ at }) => at },
  'upcoming-session': { inSession: false, endsAt: ({ at }) => at + 5 * MINUTE_MS },
  'session-auto-closed': { inSession: false, endsAt: afterReceipt(10) },
}
const BY_PRIORITY = Object.entries(RELEVANCE)

function afterReceipt(minutes: number) {
  return ({ receivedAt }: ReceivedAlert) => receivedAt + minutes * MINUTE_MS
}

export const isPast = (alert: ReceivedAlert, now: number) =>
  BY_PRIORITY.some(([kind, { endsAt }]) => kind === alert.kind && now >= endsAt(alert))

/** The one alert that badge and popup show now. */
export function activeAlertFor(
  received: readonly ReceivedAlert[],
  interruption: PopupAlert['cause'] | null,
  now: number,
  isSessionLive: boolean,
): PopupAlert | null {
  if (isSessionLive && interruption) {
    return { kind: EXTENSION_ALERT.RECORDING_INTERRUPTED, at: now, cause: interruption }
  }
  for (const [kind, { inSession }] of BY_PRIORITY) {
    const alert = received.find((one) => one.kind === kind)
    if (!alert || inSession !== isSessionLive || isPast(alert, now)) continue
    const { receivedAt: _, userId: __, ...shown } = alert
    return shown
  }
  return null
}

export const isCriticalAlert = (kind: ExtensionAlertKind) =>
  CRITICAL_EXTENSION_ALERTS.some((critical) => critical === kind)

/** What interrupts a clinician: trouble with the recording, or the next session, but that not while a call is on. */
export function shouldAutoOpenForAlert(
  kind: ExtensionAlertKind,
  isSessionLive: boolean,
  isInCall: boolean,
): boolean {
  if (isSessionLive) return isCriticalAlert(kind)
  return kind === EXTENSION_ALERT.UPCOMING_SESSION && !isInCall
}

/** The popup opens by itself once for each of these: one kind of trouble in one stretch of recording, or one event. */
export const alertEvent = ({ kind, at }: PopupAlert, recordingStartedAt: number | null) =>
  `${kind}:${isCriticalAlert(kind) ? (recordingStartedAt ?? 0) : at}`

export const isCriticalEvent = (event: string) =>
  CRITICAL_EXTENSION_ALERTS.some((kind) => event.startsWith(`${kind}:`))
