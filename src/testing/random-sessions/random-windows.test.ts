import { afterAll, expect, test, vi } from 'vitest'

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

test('two windows of one session lose no word, whatever is done to them in which order', async () => {
  for (let seed = FIRST; seed < FIRST + SESSIONS; seed += 1) {
    const deeds = randomDeeds(seed)
    if (Object.keys(await runWindows(deeds)).length === 0) continue
    const shortest = await shrink(deeds, async (fewer) => Object.keys(await runWindows(fewer)).length > 0)
    expect({ seed, shortest, lost: await runWindows(shortest) }).toEqual({ lost: {} })
  }
}, 3_600_000)
