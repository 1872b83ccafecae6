import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { reloadWhenRendererGone } from './renderer-recovery'

test('a page that crashed is loaded again, and one that crashes at once again after the cool-down', () => {
  vi.useFakeTimers()
  let isCrashed = false
  const reload = vi.fn(() => void (isCrashed = false))
  const webContents = Object.assign(new EventEmitter(), { reload, isCrashed: () => isCrashed })
  reloadWhenRendererGone({ isDestroyed: () => false, webContents })
  const reloadsAfter = (waitMs: number, reason?: string) => {
    isCrashed ||= reason !== undefined
    if (reason) webContents.emit('render-process-gone', {}, { reason })
    vi.advanceTimersByTime(waitMs)
    return reload.mock.calls.length
  }
  expect([reloadsAfter(1_000, 'clean-exit'), reloadsAfter(3_000, 'crashed')]).toEqual([0, 1])
  expect([reloadsAfter(6_999, 'oom'), reloadsAfter(1)]).toEqual([1, 2])
  expect(reloadsAfter(60_000)).toBe(2)
  vi.useRealTimers()
})
