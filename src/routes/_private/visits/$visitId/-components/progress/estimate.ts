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

interface RunningStep {
  stepIndex: number
  elapsedMs: number
  /** Of each step. */
  expectedMs: readonly number[]
}

export function estimateProgress({ stepIndex, elapsedMs, expectedMs }: RunningStep) {
  const elapsed = Math.max(elapsedMs, 0)
  const expected = expectedMs[stepIndex] ?? 0
  const doneOfStep = 1 - Math.exp((-APPROACH * elapsed) / Math.max(expected, 1))
  const remainingOfStep = Math.max(expected - elapsed, 0)
  const stepMs = elapsed + remainingOfStep
  const before = sum(expectedMs.slice(0, stepIndex))
  const after = sum(expectedMs.slice(stepIndex + 1))
  return {
    value: Math.min((before + doneOfStep * stepMs) / Math.max(before + stepMs + after, 1), PROGRESS_CAP),
    remainingMs: remainingOfStep + after,
    isOverdue: elapsed > expected,
  }
}

const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0)

const MOST_PER_TICK = 0.03

/** What the bar shows after a tick: it never falls, and never jumps. */
export const nextShownProgress = (shown: number, estimated: number) =>
  Math.max(shown, Math.min(estimated, shown + MOST_PER_TICK))
