import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createDelayedSave } from './delayed-save'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('only the latest text is saved, once the typing rests', async () => {
  const saved: string[] = []
  const draft = createDelayedSave(async (text) => void saved.push(text), 2_000)
  for (const text of ['a', 'ab', 'abc']) {
    draft.schedule(text)
    vi.advanceTimersByTime(1_500)
  }
  expect(saved).toEqual([])
  await vi.advanceTimersByTimeAsync(500)
  expect(saved).toEqual(['abc'])
})

test('a text waits for the slow save of an older one', async () => {
  const saved: string[] = []
  const draft = createDelayedSave(async (text) => {
    await new Promise((resolve) => setTimeout(resolve, text === 'old' ? 5_000 : 100))
    saved.push(text)
  }, 2_000)
  draft.schedule('old')
  await vi.advanceTimersByTimeAsync(2_000)
  draft.schedule('new')
  await vi.runAllTimersAsync()
  expect(saved).toEqual(['old', 'new'])
})

test('a flush saves at once, waits for the answer, and leaves nothing for later', async () => {
  const saved: string[] = []
  const draft = createDelayedSave(async (text) => {
    await Promise.resolve()
    saved.push(text)
  }, 2_000)
  draft.schedule('typed a moment ago')
  await draft.flush()
  expect(saved).toEqual(['typed a moment ago'])
  vi.runAllTimers()
  await draft.flush()
  expect(saved).toHaveLength(1)
})
