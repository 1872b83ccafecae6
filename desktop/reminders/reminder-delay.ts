/** The longest that a timer can wait: nearly 25 days. */
const MAX_DELAY_MS = 2 ** 31 - 1

/** 0 for at once. Null when there is nothing to wait for: too far ahead, already begun, or no time at all. */
export function getReminderDelayMs(leadMs: number, now: number, start: number): number | null {
  const delay = start - leadMs - now
  if (Number.isNaN(delay) || delay > MAX_DELAY_MS) return null
  if (delay > 0) return delay
  return start > now ? 0 : null
}
