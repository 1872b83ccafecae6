import { afterAll, expect, test, vi } from 'vitest'
import type { Step } from './random-plan'

/** `SESSIONS=1000 npx vitest run --project rules random-sessions` looks further; `FIRST` is where it begins. */
const SESSIONS = Number(process.env.SESSIONS ?? 40)
const FIRST = Number(process.env.FIRST ?? 1)

// The browser stands before the modules that look at it when they are loaded.
const { WORD_MS } = await import('./fake-browser')
await import('./fake-tabs')
const { speech } = await import('./fake-speech-service')
const { backend } = await import('./fake-visits')
const { HAPPENINGS } = await import('./happenings')
const { randomPlan, shrink } = await import('./random-plan')
const { runSession } = await import('./run-session')
const { ordinaryTalk } = await import('./talk')
const { twoFaults } = await import('./two-faults')

vi.stubGlobal('document', { visibilityState: 'visible', addEventListener: () => {} })
vi.stubGlobal('window', globalThis)
for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
afterAll(() => void vi.unstubAllGlobals())

const happenings = Object.keys(HAPPENINGS)

const nobody = () => ({ saved: 0, named: 0, misnamed: 0 })

test('half an hour of ordinary talk needs one connection, however late the speech service answers', async () => {
  speech.opened = 0
  const plan = [{ happens: 'the speech service answers very late', words: (30 * 60_000) / WORD_MS }]
  const named = nobody()
  expect(await runSession(plan, 'realtime', named)).toEqual([])
  expect(speech.opened).toBe(1)
  expect(named.misnamed / named.saved).toBeLessThan(0.01)
  expect(named.named / named.saved).toBeGreaterThan(0.99)
}, 600_000)

test('ten minutes over a line that is slower than speech lose no word', async () => {
  speech.opened = 0
  const plan = [
    { happens: 'the speech service hears hardly faster than people speak', words: 0 },
    { happens: 'the line is slower than speech', words: (10 * 60_000) / WORD_MS },
  ]
  expect(await runSession(plan, 'realtime')).toEqual([])
  expect(speech.opened).toBe(1)
}, 600_000)

test('what was said in minutes without a network stands where it belongs, however slowly it is written down', async () => {
  const plan = [
    { happens: 'the speech service hears hardly faster than people speak', words: 100 },
    { happens: 'the network goes', words: 100_000 / WORD_MS },
    { happens: 'the network comes', words: 400 },
  ]
  expect(await runSession(plan, 'realtime')).toEqual([])
}, 600_000)

async function playAll(planOf: (seed: number) => Step[], pipeline: 'realtime' | 'prerecorded') {
  const named = nobody()
  for (let seed = FIRST; seed < FIRST + SESSIONS; seed += 1) {
    const plan = planOf(seed)
    if ((await runSession(plan, pipeline, named)).length === 0) continue
    const shortest = await shrink(plan, async (shorter) => (await runSession(shorter, pipeline)).length > 0)
    expect({ seed, shortest, problems: await runSession(shortest, pipeline) }).toEqual({ problems: [] })
  }
  return named
}

test.each(['realtime', 'prerecorded'] as const)(
  'whatever happens to a %s session, it saves what it promised to keep, and nothing else',
  async (pipeline) => {
    await playAll((seed) => randomPlan(seed, happenings), pipeline)
  },
  3_600_000,
)

test('two faults at once take no word from a session, and give none to the wrong speaker', async () => {
  speech.lifetimeMs = 599_000
  const named = await playAll(twoFaults, 'realtime')
  expect(named.misnamed / named.saved).toBeLessThan(0.01)
}, 3_600_000)

test('a device that comes back while its session ends on another one still brings its words', async () => {
  const out = [
    { happens: 'nothing', words: 113 },
    { happens: 'the network goes', words: 100 },
  ]
  const plan = [...out, { happens: 'the other device is taken', words: 200 }]
  expect(await runSession(plan, 'realtime')).toEqual([])
  const saidBefore = Array.from({ length: 213 }, ordinaryTalk(113)).filter((voice) => voice !== null)
  expect(backend.transcribedWords(1)).toContain(100 + saidBefore.length)
})

test('a start that comes twice takes no word from the session that it has begun', async () => {
  const again = { happens: 'another visit is started', words: 9 }
  expect(
    await runSession(
      [
        { happens: 'the network goes', words: 0 },
        { happens: 'the page is reloaded', words: 0 },
        again,
        again,
      ],
      'realtime',
    ),
  ).toEqual([])
})

test('an end is not hurried by what another device did before', async () => {
  const plan = [
    { happens: 'nothing', words: 28 },
    { happens: 'the other device is taken', words: 0 },
    { happens: 'the network goes', words: 4 },
    { happens: 'the other device is taken', words: 35 },
    { happens: '"Resume" is pressed', words: 0 },
    { happens: 'the network comes', words: 0 },
    { happens: '"Resume" is pressed', words: 26 },
    { happens: 'nothing', words: 49 },
  ]
  expect(await runSession(plan, 'realtime')).toEqual([])
})
