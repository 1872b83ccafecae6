import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  finishWork,
  registerUnfinishedWork,
  unfinishedWork,
  workLostBy,
  type UnfinishedWork,
} from './register'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const before = unfinishedWork().length
const ALL_WAYS = ['leavingPage', 'signingOut', 'closing'] as const

function begin(work: Partial<UnfinishedWork>) {
  const state = { isUnfinished: true }
  const takeBack = registerUnfinishedWork({
    kind: 'text',
    isUnfinished: () => state.isUnfinished,
    isLostBy: () => true,
    ...work,
  })
  return { state, takeBack }
}

test('a way out loses what is unfinished now and nothing else', () => {
  const memory = begin({})
  const upload = begin({ isLostBy: (wayOut) => wayOut === 'closing' })
  const losses = () => ALL_WAYS.map((wayOut) => workLostBy(wayOut).length - before)
  expect(losses()).toEqual([1, 1, 2])
  upload.state.isUnfinished = false
  expect(losses()).toEqual([1, 1, 1])
  memory.takeBack()
  expect(losses()).toEqual([0, 0, 0])
  upload.takeBack()
})

test('everything is finished at once; what fails or takes too long stays unfinished and keeps nobody', async () => {
  const save = vi.fn<() => Promise<void>>(async () => void (saved.state.isUnfinished = false))
  const saved = begin({ finish: save })
  const refused = begin({ finish: () => Promise.reject(new Error('Offline')) })
  const endless = begin({ finish: () => new Promise(() => {}) })
  const done = vi.fn<() => void>()
  void finishWork({ withinMs: 5_000 }).then(done)
  await vi.advanceTimersByTimeAsync(4_900)
  expect([save.mock.calls.length, done.mock.calls.length]).toEqual([1, 0])
  await vi.advanceTimersByTimeAsync(200)
  expect([done.mock.calls.length, unfinishedWork().length - before]).toEqual([1, 2])
  for (const { takeBack } of [saved, refused, endless]) takeBack()
})
