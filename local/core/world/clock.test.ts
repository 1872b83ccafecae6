/*
 * Checks the order and the times at which the clock runs planned work, and how jobs follow rules
 * on top of it. Time moves through `moveTo` or faked timers, so no test waits for real.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { Clock } from './clock.ts'
import { Jobs } from './jobs.ts'
import { Rules } from './rules.ts'
import { defaultSettings } from './settings.ts'

const MINUTE_MS = 60_000

test('what falls due runs in order, each at its own time, also what was planned on the way', () => {
  const clock = new Clock()
  clock.freeze(true)
  const start = clock.now()
  const ran: [string, number][] = []
  const note = (what: string) => () => ran.push([what, (clock.now() - start) / MINUTE_MS])
  clock.after(3 * MINUTE_MS, note('third'))
  clock.after(MINUTE_MS, () => {
    // Planned at minute 1 for minute 2, so it must overtake `third`, which was planned earlier.
    note('first')()
    clock.after(MINUTE_MS, note('second'))
  })
  clock.after(9 * MINUTE_MS, note('too late'))
  // The last pair of brackets calls what `after` returned, which takes the task back.
  clock.after(2 * MINUTE_MS, note('taken back'))()

  clock.moveTo(start + 5 * MINUTE_MS)

  expect(ran).toEqual([
    ['first', 1],
    ['second', 2],
    ['third', 3],
  ])
  expect(clock.now() - start).toBe(5 * MINUTE_MS)
})

test('the clock does not fall behind while it works', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const clock = new Clock()
  // Plays work that takes 50 ms, which the clock must count as well.
  clock.after(1_000, () => vi.setSystemTime(Date.now() + 50))
  vi.advanceTimersByTime(1_000)
  expect(clock.now()).toBe(Date.now())
})

test('a rule gives the next job its script and may keep it unfinished', () => {
  const clock = new Clock()
  clock.freeze(true)
  const rules = new Rules()
  const jobs = new Jobs(clock, rules, defaultSettings)
  const results: (string | undefined)[] = []
  const lasts = (script?: string) => (script === 'slow' ? 120_000 : undefined)
  const start = () => jobs.start({ name: 'transcription', lasts, run: (script) => results.push(script) })

  rules.add({ on: 'JOB transcription', script: 'slow', hold: true })
  // The first job takes the rule; the second finds none and runs without a script.
  start()
  start()
  clock.moveTo(clock.now() + 8_000)
  expect(results).toEqual([undefined])
  // 8,000 and 112,000 make the 120,000 of `slow`: its time is up, but the hold remains.
  clock.moveTo(clock.now() + 112_000)
  expect(results).toEqual([undefined])
  rules.release('JOB transcription')
  expect(results).toEqual([undefined, 'slow'])

  rules.add({ on: 'JOB transcription', script: 'released early', hold: true })
  start()
  // Released before its time is up, so the job now waits for the clock alone.
  rules.release('JOB transcription')
  clock.moveTo(clock.now() + 8_000)
  expect(results).toEqual([undefined, 'slow', 'released early'])
})
