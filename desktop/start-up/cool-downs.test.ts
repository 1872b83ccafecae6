import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reloadWhenRendererGone } from './renderer-recovery'
import { startUpdateChecks } from './update-checks'

const SECOND_MS = 1_000
const MINUTE_MS = 60 * SECOND_MS

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a page that crashed is loaded again, but not one that crashes at once again', () => {
  const reload = vi.fn()
  const webContents = Object.assign(new EventEmitter(), { reload })
  reloadWhenRendererGone({ isDestroyed: () => false, webContents })
  const reloads = (['clean-exit', 'crashed', 'crashed', 'oom'] as const).map((reason, turn) => {
    vi.advanceTimersByTime(turn === 3 ? 8 * SECOND_MS : 3 * SECOND_MS)
    webContents.emit('render-process-gone', {}, { reason })
    return reload.mock.calls.length
  })
  expect(reloads).toEqual([0, 1, 1, 2])
})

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
