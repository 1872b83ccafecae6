import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createAutosave } from './autosave'
import { keepLeftTexts } from './open-autosaves'
import type { SaveOutcome } from './save-outcome'

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.spyOn(Math, 'random').mockReturnValue(0)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000)

/** Types into a text whose saves take `seconds`; `sent` tells when each began, and with what. */
function typeInto({ seconds = 0 } = {}) {
  let text = ''
  const line = { outcome: 'saved' as SaveOutcome }
  const sent: [second: number, text: string][] = []
  const autosave = createAutosave({
    save: async () => {
      sent.push([Math.round(Date.now() / 1_000), text])
      await new Promise((resolve) => setTimeout(resolve, seconds * 1_000))
      return line.outcome
    },
  })
  const type = (more: string) => {
    text += more
    autosave.changed()
  }
  return { sent, line, autosave, type }
}

test('what is typed is saved when it rests, and every ten seconds while it does not', async () => {
  const { sent, type } = typeInto()
  for (let second = 0; second < 13; second += 1) {
    type('.')
    await pass(1)
  }
  await pass(60)
  expect(sent).toEqual([
    [10, '.'.repeat(10)],
    [14, '.'.repeat(13)],
  ])
})

test('a slow save holds the next one back, which then brings the newest text', async () => {
  const { sent, type } = typeInto({ seconds: 20 })
  type('a')
  await pass(3)
  type('b')
  await pass(5)
  type('c')
  await pass(60)
  expect(sent).toEqual([
    [2, 'a'],
    [22, 'abc'],
  ])
})

test('a save that reached nobody is tried again by itself, a refused one with the next change', async () => {
  const { sent, line, type, autosave } = typeInto()
  line.outcome = 'unreachable'
  type('a')
  await pass(13)
  line.outcome = 'refused'
  await pass(60)
  expect(sent).toEqual([2, 12, 22].map((second) => [second, 'a']))
  expect(autosave.hasUnsaved()).toBe(false)
  line.outcome = 'saved'
  type('b')
  await pass(3)
  expect(sent.at(-1)).toEqual([75, 'ab'])
})

test('leaving saves at once, waits for the answer, and goes on trying', async () => {
  const { sent, line, type, autosave } = typeInto({ seconds: 1 })
  line.outcome = 'unreachable'
  type('a')
  const answered = vi.fn<() => void>()
  void autosave.leave().then(answered)
  await pass(0.5)
  expect(answered).not.toHaveBeenCalled()
  await pass(0.5)
  expect(answered).toHaveBeenCalledOnce()
  line.outcome = 'saved'
  await pass(60)
  expect(sent).toEqual([
    [0, 'a'],
    [11, 'a'],
  ])
})

test('a text whose screen is left is held until it is saved, and no longer', async () => {
  const { line, type, autosave } = typeInto()
  const left = keepLeftTexts<string, typeof autosave>()
  line.outcome = 'unreachable'
  type('a')
  left.set('prep-notes-12', autosave)
  void autosave.leave()
  await pass(5)
  expect(left.size).toBe(1)
  line.outcome = 'saved'
  await pass(10)
  expect(left.size).toBe(0)
})
