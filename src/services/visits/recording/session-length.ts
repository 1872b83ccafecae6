import { t } from '@/i18n'

// The kit's select of lengths needs them too, and it imports no service.
export * from '@/utils/session-duration'

/** The session-ending-soon alert comes this long before the session length limit. */
export const SESSION_ENDING_SOON_LEAD_SECONDS = 900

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
