const START_ACTION_THROTTLE_MS = 3_000

let lastStartAt = -Infinity

/** One start at a time for the whole widget: the shell reports a session that is starting only after a moment. */
export function acquireStartThrottle(now: number): boolean {
  if (now - lastStartAt < START_ACTION_THROTTLE_MS) return false
  lastStartAt = now
  return true
}
