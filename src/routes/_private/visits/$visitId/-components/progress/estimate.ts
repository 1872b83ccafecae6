// The backend reports no percentage: what the bar shows comes from the length of the session and the clock.

const TRANSCRIBE_MS_PER_MINUTE = 2_000
const SLOW_AFTER_MS = 60_000
/** The bar is never full: the note takes its place when it is there. */
const PROGRESS_CAP = 0.99
/** Reaches 90 % when the expected time is over, and goes on ever more slowly. */
const APPROACH = 2.3

const transcribeMs = (sessionSeconds: number) => 20_000 + (sessionSeconds * TRANSCRIBE_MS_PER_MINUTE) / 60

/** For upload, transcript and note. */
export const expectedStepsMs = (sessionSeconds: number) => [20_000, transcribeMs(sessionSeconds), 25_000]

/** From when on it is worth a word that a step still runs. */
export const slowAfterMs = (stage: 'upload' | 'transcribe' | 'writeNote', sessionSeconds: number) =>
  stage === 'upload' ? SLOW_AFTER_MS : Math.max(SLOW_AFTER_MS, transcribeMs(sessionSeconds))

/** How far a step really is. How long it still takes may not be known yet. */
export interface Measured {
  fraction: number
  remainingMs: number | null
}

interface RunningStep {
  stepIndex: number
  elapsedMs: number
  /** Of each step. */
  expectedMs: readonly number[]
  measured?: Measured
}

export function estimateProgress({ stepIndex, elapsedMs, expectedMs, measured }: RunningStep) {
  const elapsed = Math.max(elapsedMs, 0)
  const expected = expectedMs[stepIndex] ?? 0
  const doneOfStep = measured?.fraction ?? 1 - Math.exp((-APPROACH * elapsed) / Math.max(expected, 1))
  const remainingOfStep = measured ? measured.remainingMs : Math.max(expected - elapsed, 0)
  const stepMs = remainingOfStep === null ? expected : elapsed + remainingOfStep
  const before = sum(expectedMs.slice(0, stepIndex))
  const after = sum(expectedMs.slice(stepIndex + 1))
  return {
    value: Math.min((before + doneOfStep * stepMs) / Math.max(before + stepMs + after, 1), PROGRESS_CAP),
    remainingMs: remainingOfStep === null ? null : remainingOfStep + after,
    isOverdue: !measured && elapsed > expected,
  }
}

/** A file on its way, seen at two moments. */
export interface SentBytes {
  at: number
  sentBytes: number
}

export function measureUpload(first: SentBytes, now: SentBytes, totalBytes: number): Measured {
  const grownBytes = now.sentBytes - first.sentBytes
  return {
    fraction: now.sentBytes / Math.max(totalBytes, 1),
    remainingMs: grownBytes > 0 ? ((now.at - first.at) * (totalBytes - now.sentBytes)) / grownBytes : null,
  }
}

const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

const MOST_PER_TICK = 0.03

/** What the bar shows after a tick: it never falls, and never jumps. */
export const nextShownProgress = (shown: number, estimated: number) =>
  Math.max(shown, Math.min(estimated, shown + MOST_PER_TICK))
