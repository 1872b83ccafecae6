/*
 * Runs startHandoff against a stubbed fetch and fake timers, and checks what the store then holds
 * for patient 3. Each test opens a hand-off with start, feeds frames into its stream and awaits
 * the promise before it reads the store through shown. The store outlives a single test, so it is
 * emptied after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DONE, openStream, token, type SentFrame } from '../turn/turn-fixture'
import { resetHandoffs, useHandoffStore } from './handoff-store'
import { startHandoff } from './start-handoff'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  resetHandoffs()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const start = () => {
  // Stays undefined until the stubbed fetch is called, and until then send and end do nothing.
  // That is why the tests advance the clock before they send.
  let stream: ReturnType<typeof openStream> | undefined
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => {
    stream = openStream(signal)
    return Promise.resolve(stream.answer)
  })
  const ended = startHandoff({ chatId: 7, content: 'And @Helen?', draft: 'And?', patientId: 3 })
  return { ended, send: (...frames: SentFrame[]) => stream?.send(...frames), end: () => stream?.end() }
}

const shown = () => useHandoffStore.getState().handoffs[3]

test.each([
  {
    what: 'a summary',
    frames: [token('She is ', 1), token('dizzy.', 2), DONE],
    phase: 'done',
    text: 'She is dizzy.',
  },
  { what: 'nothing but blanks', frames: [token('  ', 1), DONE], phase: 'failed', text: '  ' },
  { what: 'a summary that breaks off', frames: [token('She is ', 1)], phase: 'failed', text: 'She is ' },
])('$what: $phase, and the clinician keeps their own words', async ({ frames, phase, text }) => {
  const { ended, send, end } = start()
  await vi.advanceTimersByTimeAsync(1)
  send(['handoff', { message_id: 31 }], ...frames)
  end()
  await ended
  expect(shown()).toEqual({ draft: 'And?', messageId: 31, phase, text })
})

test('who waits 5 seconds for the first word waits no longer, and what comes later is ignored', async () => {
  const { ended, send } = start()
  // As long as HANDOFF_FIRST_TOKEN_TIMEOUT_MS, so failIfSilent runs while the phase is still
  // waiting.
  await vi.advanceTimersByTimeAsync(5_000)
  send(token('Late', 1))
  await ended
  expect(shown()).toMatchObject({ phase: 'failed', text: '' })
})

test('a newer hand-off to the same patient replaces the older one', async () => {
  const older = start()
  // Lets the older request reach fetch before it is replaced, so that older.send has a stream to
  // write into.
  await vi.advanceTimersByTimeAsync(1)
  const newer = start()
  await vi.advanceTimersByTimeAsync(1)
  older.send(token('old', 1))
  newer.send(token('new', 1), DONE)
  newer.end()
  await Promise.all([older.ended, newer.ended])
  expect(shown()).toMatchObject({ phase: 'done', text: 'new' })
})
