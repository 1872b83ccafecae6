import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { randomNumbers } from '@/config/testing/random-numbers'
import { shrink } from '../random-sessions/random-plan'
import { CONNECTIONS, Device, type Backend } from './device'

/** `TEXTS=20000 npx vitest run --project rules random-texts` looks further. */
const TEXTS = Number(process.env.TEXTS ?? 300)

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('navigator', { onLine: true })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const DEEDS = [
  'add a line',
  'add a line',
  'continue a line',
  'reload',
  'look',
  'good',
  ...CONNECTIONS,
] as const
const PAUSES_MS = [0, 300, 2_100, 6_000, 40_000]

interface Step {
  device: number
  deed: (typeof DEEDS)[number]
  place: number
  wayMs: number
  thenMs: number
}

function planOf(seed: number): Step[] {
  const random = randomNumbers(seed)
  const devices = 2 + random(2)
  return Array.from({ length: 4 + random(12) }, () => ({
    device: random(devices),
    deed: DEEDS[random(DEEDS.length)] ?? 'look',
    place: random(20),
    wayMs: 30 + random(1_000),
    thenMs: PAUSES_MS[random(PAUSES_MS.length)] ?? 0,
  }))
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Does it on a device. What has to stand in the text from then on is in `lines`. */
async function act(device: Device, { deed, place, wayMs }: Step, lines: Set<string>) {
  device.wayMs = wayMs
  device.lateMs = 20_000 + wayMs * 60
  if (deed === 'add a line') lines.add(device.addLine(place))
  else if (deed === 'continue a line') {
    const line = device.continueLine()
    if (line) lines.delete(line.before)
    if (line) lines.add(line.now)
  } else if (deed === 'reload') device.reload()
  else if (deed === 'look') device.look()
  else {
    // A save that comes late is put right by whoever is still connected then.
    if (deed !== 'good' && deed !== 'off') await pass(100_000)
    device.connection = deed
  }
}

/** Plays it, until all are connected again and have seen what the others wrote. */
async function play(plan: readonly Step[], act: (device: Device, step: Step) => Promise<void>) {
  const backend: Backend = { text: 'Sleeps well.\nRest.' }
  const devices = [1, 2, 3].map((name) => new Device(name, backend))
  for (const step of plan) {
    const device = devices[step.device]
    if (device) await act(device, step)
    await pass(step.thenMs)
  }
  for (const device of devices) device.connection = 'good'
  async function texts(calmMs: number) {
    await pass(calmMs)
    for (const device of devices) device.look()
    return [backend.text, ...devices.map(({ text }) => text)]
  }
  return { devices, texts }
}

/** Gives what does not say the same as all the others in the end, or not what was typed. */
async function run(plan: readonly Step[]) {
  const lines = new Set(['Sleeps well.', 'Rest.'])
  const { devices, texts } = await play(plan, (device, step) => act(device, step, lines))
  async function wrongTexts(calmMs: number) {
    const [stored = '', ...shown] = await texts(calmMs)
    const wanted = [...lines].toSorted().join('\n')
    const isRight = (text: string) => text === stored && text.split('\n').toSorted().join('\n') === wanted
    return [stored, ...shown].filter((text) => !isRight(text))
  }
  const wrong = await wrongTexts(400_000)
  lines.delete(devices[0]?.deleteLine(plan.length) ?? '')
  wrong.push(...(await wrongTexts(60_000)))
  for (const device of devices) device.close()
  return wrong
}

/** The same where all type into the same lines, which may stand twice then. */
async function runInSharedLines(plan: readonly Step[]) {
  const words: string[] = []
  const { devices, texts } = await play(plan, async (device, step) => {
    device.wayMs = step.wayMs
    if (step.deed === 'add a line' || step.deed === 'continue a line') words.push(device.addWord(step.place))
    else await act(device, step, new Set())
  })
  const [stored, ...shown] = await texts(400_000)
  for (const device of devices) device.close()
  return [stored, ...shown].filter(
    (text = '') => text !== stored || !words.every((word) => text.split(/\s/).includes(word)),
  )
}

test.each([
  [
    'every line that is typed on two or three devices stands on all of them in the end, once, until somebody deletes it',
    run,
  ],
  ['no word is lost that several devices type into the same lines at once', runInSharedLines],
])('%s', async (_, run) => {
  for (let seed = 1; seed <= TEXTS; seed += 1) {
    const plan = planOf(seed)
    if ((await run(plan)).length === 0) continue
    const shortest = await shrink(plan, async (shorter) => (await run(shorter)).length > 0)
    expect({ seed, shortest, texts: await run(shortest) }).toEqual({ texts: [] })
  }
})
