import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isSessionStartPending, withSessionStartPending } from './session-start-pending'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const startThatTakes = (ms: number) => () => new Promise<void>((resolve) => setTimeout(resolve, ms))

test('a start holds others back until it is done, a hanging one for 30 seconds', async () => {
  void withSessionStartPending(startThatTakes(40_000))
  await vi.advanceTimersByTimeAsync(29_999)
  expect(isSessionStartPending()).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(isSessionStartPending()).toBe(false)

  void withSessionStartPending(startThatTakes(20_000))
  // Here the hanging one ends.
  await vi.advanceTimersByTimeAsync(15_000)
  expect(isSessionStartPending()).toBe(true)
  await vi.advanceTimersByTimeAsync(5_000)
  expect(isSessionStartPending()).toBe(false)
})

test('a failed start holds nobody back', async () => {
  const start = withSessionStartPending(() => Promise.reject(new Error('No microphone')))
  await expect(start).rejects.toThrow('No microphone')
  expect(isSessionStartPending()).toBe(false)
})
