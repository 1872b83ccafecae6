import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startUpdateChecks } from './update-checks'

const MINUTE_MS = 60_000

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('updates are looked for at once, every four hours and when somebody comes back after a while', () => {
  const checkForUpdates = vi.fn()
  let focus = () => {}
  startUpdateChecks({ checkForUpdates, onWindowFocus: (listener) => void (focus = listener) })
  const checksAfter = (waitMs: number, isFocused = true) => {
    vi.advanceTimersByTime(waitMs)
    if (isFocused) focus()
    return checkForUpdates.mock.calls.length
  }
  expect([checksAfter(0), checksAfter(MINUTE_MS), checksAfter(4 * MINUTE_MS)]).toEqual([2, 2, 3])
  expect(checksAfter(4 * 60 * MINUTE_MS, false)).toBe(4)
})
