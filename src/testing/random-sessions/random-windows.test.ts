import { afterAll, expect, test, vi } from 'vitest'
import type { Deed } from './run-windows'

/** `SESSIONS=1000 npx vitest run --project rules random-windows` looks further; `FIRST` is where it begins. */
const SESSIONS = Number(process.env.SESSIONS ?? 12)
const FIRST = Number(process.env.FIRST ?? 1)

await import('./fake-browser')
await import('./fake-tabs')
// Libraries are loaded here, before they could take this for a browser.
await import('./page')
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
      const all = randomDeeds(seed)
      // What a device without a network has heard is lost once the session has ended on the other one.
      const deeds = devices === 1 ? all : all.filter(({ does }) => does !== 'disconnect')
      if (Object.keys(await run(deeds)).length === 0) continue
      const shortest = await shrink(deeds, async (fewer) => Object.keys(await run(fewer)).length > 0)
      expect({ seed, shortest, lost: await run(shortest) }).toEqual({ lost: {} })
    }
  },
  3_600_000,
)
