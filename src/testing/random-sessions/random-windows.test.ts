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

test('a device that was out of reach gives way to the one on which the session went on', async () => {
  const deeds: Deed[] = [
    { does: 'reload', tab: 1, answerMs: 100, words: 4 },
    { does: 'disconnect', tab: 0, answerMs: 100, words: 120 },
    { does: 'record', tab: 1, answerMs: 100, words: 40 },
    { does: 'connect', tab: 0, answerMs: 100, words: 0 },
  ]
  expect(await runWindows(deeds, 2)).toEqual({})
})

test('another device names nobody whose voice it does not know', async () => {
  const deeds: Deed[] = [
    { does: 'reload', tab: 1, answerMs: 100, words: 40 },
    { does: 'record', tab: 1, answerMs: 100, words: 80 },
  ]
  expect(await runWindows(deeds, 2)).toEqual({})
  const speakers = backend.visits.get(1)?.transcription.map((line) => 'speaker' in line && line.speaker)
  expect([...new Set(speakers)]).toEqual(['speaker-1', 'unknown'])
})
