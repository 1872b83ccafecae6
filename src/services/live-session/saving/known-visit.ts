/** A page that has slept longer no longer knows what is stored. */
const KNOWN_FOR_MS = 90_000
/** So long the last save of a window that gives way may take. */
const TAKE_OVER_MS = 30_000

/** Whether this page can still tell what the backend holds of a visit, or another window may have saved since. */
export function createKnownVisit() {
  let last: { visitId: number; at: number } | null = null
  let resumedAt = 0
  return {
    isKnown: (visitId: number, now = Date.now()) =>
      last?.visitId === visitId && now - last.at <= KNOWN_FOR_MS && now - resumedAt >= TAKE_OVER_MS,
    saved(visitId: number) {
      last = { visitId, at: Date.now() }
    },
    /** After a failure, a pause, or while the clinician was elsewhere. */
    forget() {
      last = null
    },
    resumed() {
      resumedAt = Date.now()
    },
  }
}
