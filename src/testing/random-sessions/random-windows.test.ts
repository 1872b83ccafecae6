import { afterAll, expect, test, vi } from 'vitest'
import type { Deed } from './run-windows'

/** `SESSIONS=1000 npx vitest run --project rules random-windows` looks further; `FIRST` is where it begins. */
const SESSIONS = Number(process.env.SESSIONS ?? 12)
const FIRST = Number(process.env.FIRST ?? 1)

await import('./fake-browser')
await import('./fake-tabs')
// Libraries are loaded here, before they could take this for a browser.
await import('./page')
const { backend } = await import('./fake-visits')
const { shrink } = await import('./random-plan')
const { randomDeeds, runWindows } = await import('./run-windows')

vi.stubGlobal('document', { visibilityState: 'visible', addEventListener: () => {} })
vi.stubGlobal('window', globalThis)
for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
afterAll(() => void vi.unstubAllGlobals())

test.each([1, 2] as const)(
  'two windows of one session, on %i device(s), lose no word, whatever is done to them in which order',
  async (devices) => {
    const run = (deeds: Deed[]) => runWindows(deeds, devices)
    for (let seed = FIRST; seed < FIRST + SESSIONS; seed += 1) {
      const deeds = randomDeeds(seed)
      if (Object.keys(await run(deeds)).length === 0) continue
      const shortest = await shrink(deeds, async (fewer) => Object.keys(await run(fewer)).length > 0)
      expect({ seed, shortest, lost: await run(shortest) }).toEqual({ lost: {} })
    }
  },
  3_600_000,
)

const deed = (does: Deed['does'], tab: number, words: number): Deed => ({ does, tab, answerMs: 100, words })

const outOfReach = [deed('reload', 1, 1), deed('disconnect', 0, 120), deed('record', 1, 80)]
const again = [deed('disconnect', 1, 1), deed('pause', 1, 1), deed('record', 1, 20), deed('connect', 1, 80)]

test.each<[string, Deed[]]>([
  ['has named the speakers', [deed('reload', 1, 100), deed('disconnect', 0, 120), deed('record', 1, 40)]],
  ['has named nobody', outOfReach],
  ['has missed two takeovers', [...outOfReach, ...again]],
])(
  'a device that was out of reach, and %s, gives way to the one on which the session went on',
  async (_, deeds) => {
    expect(await runWindows([...deeds, deed('connect', 0, 0)], 2)).toEqual({})
  },
)

test('a session that is resumed in two windows at once goes on in one of them', async () => {
  const deeds = [deed('reload', 1, 1), deed('pause', 0, 4), deed('record', 0, 0), deed('record', 1, 40)]
  expect(await runWindows(deeds, 1)).toEqual({})
})

/** 20 seconds of speech. */
const SOON = 80
const startedApart = [deed('reload', 1, 0), deed('start', 1, 8)]
/** The second one still shows it as planned. */
const pausedAtOnce = [deed('pause', 0, 0), deed('disconnect', 1, 0), deed('start', 1, 120)]

test.each<[string, Deed[]]>([
  ['and the backend has refused one of them', [deed('start', 1, 0)]],
  ['and the backend has heard both', [deed('reload', 1, 0), deed('start', 1, 0)]],
  ['and paused on the first', [...pausedAtOnce, deed('connect', 1, 120), deed('start', 1, 120)]],
  ['one of which was out of reach', [...startedApart, deed('disconnect', 1, 80), deed('connect', 1, 0)]],
])('a session that was started on two devices, %s, is soon recorded by one', async (_, deeds) => {
  expect(await runWindows(deeds, 2, SOON)).toEqual({})
})

const shownOnBoth = deed('reload', 1, 50)

test.each<[string, 1 | 2, Deed[]]>([
  [
    'after a pause in which a note was typed on another device',
    2,
    [shownOnBoth, deed('pause', 0, 20), deed('type a note', 1, 20)],
  ],
  [
    'after another device has asked for its words, and died',
    1,
    [deed('leave', 0, 0), deed('ask and die', 0, 120), deed('reload', 0, 4)],
  ],
])('a session goes on at once with the first press %s', async (_, devices, deeds) => {
  expect(await runWindows([...deeds, deed('record', 0, 0)], devices, 20)).toEqual({})
})

test('a device that loses its connection while it asks for the session goes on with it once it is back', async () => {
  const asks = [deed('reload', 1, 5), deed('record', 1, 2), deed('disconnect', 1, 6)]
  expect(await runWindows(asks, 2)).toEqual({})
})

test('a session goes on a quarter of a minute after the device that recorded it is gone', async () => {
  const gone = [deed('reload', 1, 50), deed('leave', 0, 0)]
  expect(await runWindows([...gone, deed('record', 1, 0)], 2, 60)).toEqual({})
})

const paused = [deed('reload', 1, 1), deed('pause', 0, 0), deed('record', 1, 80)]
const left = [deed('reload', 1, 1), deed('disconnect', 0, 120), deed('leave', 0, 0), deed('record', 1, 80)]

test.each<[string, 1 | 2, Deed[]]>([
  ['another window', 1, paused],
  ['another device', 2, paused],
  ['another device to a page that was left without a connection', 2, [...left, deed('reload', 0, 45)]],
])(
  'a session that comes back from %s names nobody whom that one may have named',
  async (_, devices, deeds) => {
    expect(await runWindows([...deeds, deed('record', 0, 100)], devices)).toEqual({})
  },
)

test('another device names nobody whose voice it does not know', async () => {
  expect(await runWindows([deed('reload', 1, 40), deed('record', 1, 80)], 2)).toEqual({})
  const speakers = backend.visits.get(1)?.transcription.map(({ speaker }) => speaker)
  expect([...new Set(speakers)]).toEqual(['speaker-1', 'unknown'])
})
