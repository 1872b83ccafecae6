import { EXTENSION_ALERT } from '@/services/browser-extension/constants'
import type { ExtensionInterruptionCause } from '@/services/browser-extension/types'
import { formatDurationHms } from '@/utils/times/duration-text'
import { copy } from '../shared/copy'
import type { PopupAlert } from '../shared/messages'

export const RECORDING_PILL = {
  LIVE: 'live',
  SILENT: 'silent',
  PAUSED: 'paused',
  NO_CONNECTION: 'no-connection',
  NO_MICROPHONE: 'no-microphone',
  SERVER_ERROR: 'server-error',
} as const

export type RecordingPill = (typeof RECORDING_PILL)[keyof typeof RECORDING_PILL]

const INTERRUPTION_PILL = {
  network: RECORDING_PILL.NO_CONNECTION,
  microphone: RECORDING_PILL.NO_MICROPHONE,
  server: RECORDING_PILL.SERVER_ERROR,
} as const satisfies Record<ExtensionInterruptionCause, RecordingPill>

const INTERRUPTION_CAUSE_OF = {
  [RECORDING_PILL.NO_CONNECTION]: 'network',
  [RECORDING_PILL.NO_MICROPHONE]: 'microphone',
  [RECORDING_PILL.SERVER_ERROR]: 'server',
} as const

export type InterruptedPill = keyof typeof INTERRUPTION_CAUSE_OF
export type RunningPill = Exclude<RecordingPill, InterruptedPill>

export const RECORDING_LABEL = {
  [RECORDING_PILL.LIVE]: 'notch.status.recording',
  [RECORDING_PILL.SILENT]: 'notch.status.recording',
  [RECORDING_PILL.PAUSED]: 'visits.paused',
} as const satisfies Record<RunningPill, string>

export const isInterruptedPill = (pill: RecordingPill): pill is InterruptedPill =>
  pill in INTERRUPTION_CAUSE_OF

/** What is wrong says more than that the session is paused. */
export function recordingPillFor(alert: PopupAlert | null, isPaused = false): RecordingPill {
  if (alert?.kind === EXTENSION_ALERT.NO_AUDIO) return RECORDING_PILL.SILENT
  if (alert?.kind === EXTENSION_ALERT.SAVE_ERROR) return RECORDING_PILL.PAUSED
  if (alert?.kind === EXTENSION_ALERT.RECORDING_INTERRUPTED)
    return INTERRUPTION_PILL[alert.cause ?? 'network']
  return isPaused ? RECORDING_PILL.PAUSED : RECORDING_PILL.LIVE
}

/** Never counts backwards, though the page's clock and this one may differ. */
export const formatElapsed = (startedAt: number, now: number) =>
  formatDurationHms(Math.max(0, Math.floor((now - startedAt) / 1_000)))

export interface RecordingTimes {
  startedAt: number | null
  recordedSeconds: number | null
}

export function interruptedPillLabel(
  pill: InterruptedPill,
  { now, startedAt, recordedSeconds }: RecordingTimes & { now: number },
): string {
  const reason = `visits.interruption.reasons.${INTERRUPTION_CAUSE_OF[pill]}` as const
  if (startedAt !== null) return copy(`${reason}.pillLabel`, { duration: formatElapsed(startedAt, now) })
  if (recordedSeconds === null) return copy(`${reason}.statusLabel`)
  return copy(`${reason}.pillLabel`, { duration: formatElapsed(0, recordedSeconds * 1_000) })
}
