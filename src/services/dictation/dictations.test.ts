import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { standIn } from '@/config/testing/stand-in'
import type { DictateCaptureSession } from '@/services/transcription'
import type { DictateBlockedReason } from '@desktop/bridge-records'
import { createAudioLevelSender } from './audio-level-sender'
import { buildDictateKeyterms } from './keyterms'
import { type DictationDeps, runDictations } from './run-dictations'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

type Shell = DictationDeps['shell']
type Heard = Awaited<ReturnType<DictateCaptureSession['stop']>>

/** The page's memory outlives the page. */
function openPage(memory = new Map<string, string>(), { isPasted = true } = {}) {
  const told: unknown[] = []
  // An event without a value is logged as its bare name, one with a value as a pair.
  const say = (name: string) => (value?: unknown) =>
    void told.push(value === undefined ? name : [name, value])
  // The listeners that runDictations registers, by name, so that a test can play the shell's part.
  const calls = new Map<string, (value?: unknown) => void>()
  const listen = (name: string) => (callback: (value?: unknown) => void) => {
    calls.set(name, callback)
    return () => calls.delete(name)
  }
  // Read when a session stops, so hear has to come before stop. A promise holds the transcription
  // open until the test settles it.
  let heard: Heard | Error | Promise<Heard> = { text: 'lungs clear', language: 'en', isWhole: true }
  let hasWords = false
  runDictations({
    shell: standIn<Shell>({
      dictatePaste: async (text: string) => {
        say('paste')(text)
        return isPasted
      },
      dictateClose: say('close'),
      onDictateCaptureStart: listen('start'),
      onDictateCaptureStop: listen('stop'),
      onDictateCaptureAbort: listen('abort'),
      onDictateLatched: listen('latch'),
      onDictateBlocked: listen('block'),
    }),
    startCapture: () => ({
      stop: () => (heard instanceof Error ? Promise.reject(heard) : Promise.resolve(heard)),
      abort: say('abort'),
      hasWords: () => hasWords,
    }),
    // The added full stop proves that a text went through the clean-up.
    cleanUp: (text) => Promise.resolve({ text: `${text}.`, cleanupApplied: true }),
    levels: { rest: () => {}, send: () => {} },
    onPeak: () => {},
    onView: ({ state }) => void told.push(state),
    onCompleted: ({ durationSeconds, source }) => void told.push(`${durationSeconds} s by ${source}`),
    memory: {
      getItem: (key) => memory.get(key) ?? null,
      setItem: (key, value) => void memory.set(key, value),
      removeItem: (key) => void memory.delete(key),
    },
  })
  // Opening runs synchronously, so its events can be set apart here from those that a test causes.
  const opening = told.splice(0)
  const tell = (name: string, value?: unknown) => calls.get(name)?.(value)
  return {
    memory,
    opening,
    hear: (next: typeof heard) => void (heard = next),
    understand: () => void (hasWords = true),
    start: () => tell('start', { language: null, source: 'shortcut' }),
    stop: () => tell('stop'),
    abort: (reason: 'cancelled' | 'dropped') => tell('abort', { reason }),
    block: (reason: DictateBlockedReason) => tell('block', reason),
    async news(waitMs = 0) {
      // Even a wait of 0 ms lets promises that are ready settle, which the chain from stop to
      // paste needs.
      await vi.advanceTimersByTimeAsync(waitMs)
      return told.splice(0)
    },
  }
}

test('a dictation is tidied up, pasted and shown as done for a while', async () => {
  const page = openPage()
  page.start()
  // Also takes 'listening' off the list. The 2,400 ms are rounded to 2 s below.
  await page.news(2_400)
  page.stop()
  // The result stays for 4,000 ms, so it still shows after 3,999 and gives way to idle 1 ms later.
  expect(await page.news(3_999)).toEqual([
    'transcribing',
    ['paste', 'lungs clear.'],
    'done',
    '2 s by shortcut',
  ])
  expect(await page.news(1)).toEqual(['idle'])
})

// It still counts as completed, because a text was made, but the view goes straight to idle.
test('a text that the clinician gave up is not called done', async () => {
  const page = openPage(undefined, { isPasted: false })
  page.start()
  page.stop()
  expect(await page.news()).toEqual([
    'listening',
    'transcribing',
    ['paste', 'lungs clear.'],
    'idle',
    '0 s by shortcut',
  ])
})

test('the next dictation may begin while the last one still shows', async () => {
  const page = openPage()
  page.start()
  page.stop()
  await page.news()
  page.start()
  // 9 s is well past the 4 s of the last result: its timer has to be cleared by the new start, or
  // 'idle' would replace 'listening'.
  expect(await page.news(9_000)).toEqual(['listening'])
})

// An empty text and a rejected stop both end as lost. The shell is closed once the error has been
// shown, not before.
test.each([
  ['nothing was said', { text: '', language: null, isWhole: true }],
  ['there is no microphone', new Error('Not found')],
])('it fails when %s, and the shell goes on', async (_, heard) => {
  const page = openPage()
  page.hear(heard)
  page.start()
  page.stop()
  expect(await page.news(4_000)).toEqual(['listening', 'transcribing', 'error', 'idle', 'close'])
})

test('sentences are pasted in the order of speech, and a lost one shows at the end', async () => {
  const page = openPage()
  // Keeps the first text unwritten while the second is already done.
  let writeFirst = (_heard: Heard) => {}
  page.hear(new Promise((resolve) => (writeFirst = resolve)))
  page.start()
  page.stop()
  page.hear({ text: 'heart regular', language: 'en', isWhole: true })
  page.start()
  page.stop()
  page.start()
  // The second text is ready but queues behind the first.
  expect(await page.news()).not.toContainEqual(['paste', 'heart regular.'])
  writeFirst({ text: 'lungs clear', language: 'en', isWhole: true })
  // No 'done' appears, because a third dictation is being heard and the outcome waits for the last
  // one.
  expect(await page.news()).toEqual([
    ['paste', 'lungs clear.'],
    '0 s by shortcut',
    ['paste', 'heart regular.'],
    '0 s by shortcut',
  ])

  // The third is lost while the fourth succeeds. The loss is remembered, so the end shows 'error'
  // although the last text was pasted.
  page.hear(new Error('Not found'))
  page.stop()
  page.hear({ text: 'abdomen soft', language: 'en', isWhole: true })
  page.start()
  page.stop()
  expect(await page.news()).toEqual([
    'transcribing',
    'listening',
    'transcribing',
    ['paste', 'abdomen soft.'],
    'error',
    '0 s by shortcut',
  ])
})

test('a lost sentence shows also when the next one is called off, and is not held against the one after', async () => {
  const page = openPage()
  page.hear(new Error('Not found'))
  page.start()
  page.stop()
  page.start()
  // The loss is noted here but not shown, since the second is still being heard.
  await page.news()
  page.abort('cancelled')
  // The unread error takes the place of 'cancelled', and showing it clears the memory of the loss.
  expect(await page.news()).toEqual(['abort', 'error'])
  page.hear({ text: 'lungs clear', language: 'en', isWhole: true })
  page.start()
  page.stop()
  expect(await page.news()).toContain('done')
})

test('missing words are marked in the text', async () => {
  const page = openPage()
  page.hear({ text: 'lungs', language: null, isWhole: false })
  page.start()
  page.stop()
  // The mark is added after the clean-up, so it follows the full stop and is not itself tidied.
  expect(await page.news()).toContainEqual(['paste', 'lungs. […]'])
})

// A dropped dictation passes silently unless words were understood. A cancelled one shows in
// either case.
test.each([
  ['a tap', false, 'dropped', 'idle'],
  ['a key pressed by mistake in the middle', true, 'dropped', 'cancelled'],
  ['Escape', false, 'cancelled', 'cancelled'],
] as const)('%s ends a dictation without a text', async (_, isUnderstood, reason, state) => {
  const page = openPage()
  page.start()
  await page.news()
  if (isUnderstood) page.understand()
  page.abort(reason)
  expect(await page.news()).toEqual(['abort', state])
})

test('a reason shows for a while before the shell takes another press', async () => {
  const page = openPage()
  page.block('sessionActive')
  expect(await page.news(4_000)).toEqual(['blocked', 'idle', 'close'])
})

// The shared map plays the session storage. Starting leaves a mark there, the second page finds
// it, shows the error and removes it, and the third opens as usual.
test('a page that was reloaded in the middle says that the dictation is lost', async () => {
  const { memory, opening, start } = openPage()
  expect(opening).toEqual(['idle', 'close'])
  start()
  const reloaded = openPage(memory)
  expect([reloaded.opening, await reloaded.news(4_000)]).toEqual([
    ['idle', 'error'],
    ['idle', 'close'],
  ])
  expect(openPage(memory).opening).toEqual(opening)
})

test('words for the speech service', () => {
  // The second word repeats the first once trimmed and lowercased, the third is blank, and the
  // fourth is one character over the limit of 50.
  const words = ['Metoprolol', ' metoprolol ', ' ', 'x'.repeat(51), 'NSTEMI']
  expect(buildDictateKeyterms(words)).toEqual(['Metoprolol', 'NSTEMI'])
  expect(buildDictateKeyterms(Array.from({ length: 150 }, (_, index) => `word ${index}`))).toHaveLength(100)
})

test('the widget gets the level at most every 50 ms, and always its end', () => {
  const sent: number[] = []
  const levels = createAudioLevelSender({ widgetSetAudioLevel: (level) => void sent.push(level) })
  levels.send(0.1)
  vi.advanceTimersByTime(49)
  levels.send(0.2)
  vi.advanceTimersByTime(1)
  // Exactly 50 ms after 0.1, which is enough. The 0.2 at 49 ms was dropped, and rest lets 0.4
  // follow at once.
  levels.send(0.3)
  levels.rest()
  levels.send(0.4)
  expect(sent).toEqual([0.1, 0.3, 0, 0.4])
})
