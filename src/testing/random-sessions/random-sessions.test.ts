import { afterAll, expect, test, vi } from 'vitest'

/** `SESSIONS=1000 npx vitest run --project rules random-sessions` looks further. */
const SESSIONS = Number(process.env.SESSIONS ?? 40)

// The browser stands before the modules that look at it when they are loaded.
const { WORD_MS } = await import('./fake-browser')
await import('./fake-tabs')
const { speech } = await import('./fake-speech-service')
const { HAPPENINGS } = await import('./happenings')
const { randomPlan, shrink } = await import('./random-plan')
const { runSession } = await import('./run-session')

vi.stubGlobal('document', { visibilityState: 'visible' })
vi.stubGlobal('window', globalThis)
for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
afterAll(() => void vi.unstubAllGlobals())

const happenings = Object.keys(HAPPENINGS)

test('half an hour of ordinary talk needs one connection, however late the speech service answers', async () => {
  speech.opened = 0
  const plan = [{ happens: 'the speech service answers very late', words: (30 * 60_000) / WORD_MS }]
  expect(await runSession(plan, 'realtime')).toEqual([])
  expect(speech.opened).toBe(1)
}, 600_000)

test.each(['realtime', 'prerecorded'] as const)(
  'whatever happens to a %s session, it saves what it promised to keep, and nothing else',
  async (pipeline) => {
    for (let seed = 1; seed <= SESSIONS; seed += 1) {
      const plan = randomPlan(seed, happenings)
      if ((await runSession(plan, pipeline)).length === 0) continue
      const shortest = await shrink(plan, async (shorter) => (await runSession(shorter, pipeline)).length > 0)
      expect({ seed, shortest, problems: await runSession(shortest, pipeline) }).toEqual({ problems: [] })
    }
  },
  600_000,
)
