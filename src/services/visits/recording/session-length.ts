import { t } from '@/i18n'
import { lengthInWholeUnits } from '@/utils/times/duration-text'

// The kit's select of lengths needs them too, and it imports no service.
export * from '@/utils/times/session-duration'

/** The session-ending-soon alert comes this long before the session length limit. */
export const SESSION_ENDING_SOON_LEAD_SECONDS = 900

/** A length limit in words: whole hours, else minutes. */
export function formatSessionLimit(seconds: number) {
  const { count, unit } = lengthInWholeUnits(seconds)
  return t(`visits.sessionLimit.unit.${unit}`, { count })
}

/** Recorded seconds so far: what is stored, and the whole seconds since the clock last started. */
export const liveVisitDuration = (duration: number, now: number, recordingStartedAt: number | null) =>
  recordingStartedAt === null ? duration : duration + Math.floor((now - recordingStartedAt) / 1_000)
