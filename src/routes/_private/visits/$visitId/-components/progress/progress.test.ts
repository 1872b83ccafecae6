/*
 * Checks the estimates and the choice of stage as plain functions, with a fixed clock and nothing
 * rendered.
 */
import { expect, test } from 'vitest'
import { estimateProgress, expectedStepsMs, nextShownProgress, slowAfterMs } from './estimate'
import { isUploadExpired, viewProgress } from './progress-view'

const DAY_MS = 24 * 60 * 60 * 1_000
const NOW = Date.parse('2026-03-02T12:00:00Z')

test('a transcription takes longer for a longer session', () => {
  const halfAnHour = expectedStepsMs(1_800)
  // 1,800 seconds are 30 minutes at 2,000 ms each, which makes 60,000 on top of the fixed 20,000.
  expect(halfAnHour).toEqual([20_000, 80_000, 25_000])
  expect(slowAfterMs('transcribe', 1_800)).toBe(80_000)
  // Five minutes come to only 30,000 ms, so the floor of 60,000 applies.
  expect(slowAfterMs('transcribe', 300)).toBe(60_000)
  // 90,000 ms are past the expected 80,000: nothing is left of this step, and only the note's
  // 25,000 remain.
  const late = estimateProgress({ stepIndex: 1, elapsedMs: 90_000, expectedMs: halfAnHour })
  expect(late).toMatchObject({ isOverdue: true, remainingMs: 25_000 })
})

test('the bar is never full, never falls and never jumps', () => {
  // After so long the raw value is 1, so it is the cap that gives 0.99.
  const endless = estimateProgress({ stepIndex: 2, elapsedMs: 1e9, expectedMs: expectedStepsMs(60) })
  expect(endless.value).toBe(0.99)
  expect(nextShownProgress(0.4, 0.2)).toBe(0.4)
  expect(nextShownProgress(0.4, 0.9)).toBeCloseTo(0.43)
})

/**
 * The visit counts as completed and failed in each case, so the status of the part alone decides
 * between the two stages.
 */
const uploaded = (part: 'uploading' | 'finished', createdAt = NOW) => ({
  transcriptionPipeline: 'uploaded' as const,
  transcriptionStatus: 'failed' as const,
  status: 'completed' as const,
  audioParts: [{ id: 1, number: 1, status: part, createdAt: new Date(createdAt).toISOString() }],
})

test('a failed upload is told from a failed transcription, and an old file from a new one', () => {
  expect(viewProgress(uploaded('uploading')).stage).toBe('uploadStopped')
  expect(viewProgress(uploaded('finished')).stage).toBe('failed')
  const old = uploaded('finished', NOW - 1.1 * DAY_MS)
  expect(isUploadExpired(old, NOW)).toBe(true)
  expect(isUploadExpired({ ...old, transcriptionPipeline: 'prerecorded' }, NOW)).toBe(false)
})
