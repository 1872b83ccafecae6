import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { watchForReturns } from './returns'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('somebody comes back to a window, and with the first touch after a rest', () => {
  const page = new EventTarget()
  const onReturn = vi.fn<() => void>()
  const stop = watchForReturns(page, onReturn)
  const returnsWith = (event: string, afterMs: number) => {
    const before = onReturn.mock.calls.length
    vi.advanceTimersByTime(afterMs)
    page.dispatchEvent(new Event(event))
    return onReturn.mock.calls.length > before
  }
  expect([
    returnsWith('pointermove', 10_000),
    returnsWith('keydown', 10_000),
    returnsWith('pointerdown', 20_000),
    returnsWith('pointermove', 100),
    returnsWith('focus', 100),
    returnsWith('pointermove', 10_000),
  ]).toEqual([false, false, true, false, true, false])
  stop()
  expect(returnsWith('pointermove', 20_000)).toBe(false)
})
