import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { reloadWhenRendererGone } from './renderer-recovery'

test('a page that crashed is loaded again, but not one that crashes at once again', () => {
  const reload = vi.fn()
  const webContents = Object.assign(new EventEmitter(), { reload })
  let nowMs = 0
  reloadWhenRendererGone({ isDestroyed: () => false, webContents }, () => nowMs)
  const reloadsAfter = (reason: string, atMs: number) => {
    nowMs = atMs
    webContents.emit('render-process-gone', {}, { reason })
    return reload.mock.calls.length
  }
  expect([
    reloadsAfter('clean-exit', 0),
    reloadsAfter('crashed', 1_000),
    reloadsAfter('crashed', 4_000),
    reloadsAfter('oom', 11_000),
  ]).toEqual([0, 1, 1, 2])
})
