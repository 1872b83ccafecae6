import { t } from '@/i18n'

/** The only lengths offered when a session is scheduled, in minutes. */
export const SESSION_DURATION_PRESETS = [15, 30, 45, 60] as const
export type SessionDurationPreset = (typeof SESSION_DURATION_PRESETS)[number]
export const DEFAULT_SESSION_DURATION: SessionDurationPreset = 30

/** The session-ending-soon alert comes this long before the session length limit. */
export const SESSION_ENDING_SOON_LEAD_SECONDS = 900

export const toSessionDurationPreset = (minutes: number | null): SessionDurationPreset =>
  SESSION_DURATION_PRESETS.find((preset) => preset === minutes) ?? DEFAULT_SESSION_DURATION

const SECONDS_PER_HOUR = 3_600

/** A length limit in words: whole hours, else minutes. */
export function formatSessionLimit(seconds: number) {
  if (seconds >= SECONDS_PER_HOUR && seconds % SECONDS_PER_HOUR === 0) {
    const count = seconds / SECONDS_PER_HOUR
    return t(count === 1 ? 'visits.sessionLimit.unit.hour' : 'visits.sessionLimit.unit.hours', { count })
  }
  const count = Math.round(seconds / 60)
  return t(count === 1 ? 'visits.sessionLimit.unit.minute' : 'visits.sessionLimit.unit.minutes', { count })
}

/** Recorded seconds so far: what is stored, and the whole seconds since the clock last started. */
export const liveVisitDuration = (duration: number, now: number, recordingStartedAt: number | null) =>
  recordingStartedAt === null ? duration : duration + Math.floor((now - recordingStartedAt) / 1_000)
