import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PreSessionLeadMinutes, ReminderAppointment } from '../shared/bridge-records'
import { DEFAULT_NOTIFICATIONS } from '../shared/notification-defaults'
import { ReminderScheduler } from './reminder-scheduler'

const MINUTE_MS = 60_000
const DAY_MS = 24 * 60 * MINUTE_MS
const NOON = Date.parse('2026-12-30T12:00:00Z')

beforeEach(() => void vi.useFakeTimers({ now: NOON }))
afterEach(() => void vi.useRealTimers())

function createShell(preSessionLeadMinutes: PreSessionLeadMinutes = 5) {
  const reminded: string[] = []
  const settings = { preSessionLeadMinutes, notifications: structuredClone(DEFAULT_NOTIFICATIONS) }
  let wakeUp = () => {}
  const scheduler = new ReminderScheduler({
    getSettings: () => settings,
    onResume: (listener) => void (wakeUp = listener),
    onReminderFire: ({ name }) => void reminded.push(`${name} after ${(Date.now() - NOON) / MINUTE_MS}`),
  })
  return {
    reminded,
    settings,
    scheduler,
    wakeUp: () => wakeUp(),
    sync: (appointments: ReminderAppointment[], hasActiveVisit = false) =>
      scheduler.sync({ appointments, hasActiveVisit }),
  }
}

const visitIn = (minutes: number, name = 'Ada'): ReminderAppointment => ({
  source: 'visit',
  id: '7',
  visitId: 7,
  startDate: new Date(NOON + minutes * MINUTE_MS).toISOString(),
  name,
  duration: 30,
  meetUrl: null,
})

const pass = (minutes: number) => vi.advanceTimersByTime(minutes * MINUTE_MS)

test.each([
  ['ahead', 20, ['Ada after 15']],
  ['within the lead time', 3, ['Ada after 0']],
  ['begun', -0.5, []],
  ['further ahead than a timer can wait', (30 * DAY_MS) / MINUTE_MS, []],
])('a start that is %s', (_when, minutes, reminders) => {
  const { sync, reminded } = createShell()
  sync([visitIn(minutes)])
  pass(60)
  expect(reminded).toEqual(reminders)
})

test('a start is reminded of once, with the latest name, and again when it moves or comes back', () => {
  const { sync, reminded } = createShell()
  sync([visitIn(20)])
  sync([visitIn(20, 'Grace')])
  pass(15)
  sync([visitIn(20, 'Grace')])
  pass(1)
  sync([visitIn(30, 'Grace')])
  pass(9)
  sync([])
  sync([visitIn(30, 'Grace')])
  pass(10)
  expect(reminded).toEqual(['Grace after 15', 'Grace after 25', 'Grace after 25'])
})

test('a reminder that falls into a visit comes when the visit ends in time', () => {
  const { sync, reminded } = createShell()
  sync([visitIn(20)], true)
  pass(18)
  sync([visitIn(20)])
  pass(5)
  expect(reminded).toEqual(['Ada after 18'])
})

test('a reminder that was switched off when it was due does not come later', () => {
  const { sync, scheduler, settings, reminded } = createShell()
  settings.notifications.preSession.enabled = false
  sync([visitIn(20)])
  pass(16)
  settings.notifications.preSession.enabled = true
  scheduler.resync()
  pass(10)
  expect(reminded).toEqual([])
})

test('a longer lead time counts at once', () => {
  const { sync, scheduler, settings, reminded } = createShell(1)
  sync([visitIn(7)])
  settings.preSessionLeadMinutes = 10
  scheduler.resync()
  pass(0)
  expect(reminded).toEqual(['Ada after 0'])
})

test('a computer that slept through the lead time reminds as it wakes, unless the session has begun', () => {
  const { sync, wakeUp, reminded } = createShell()
  sync([visitIn(20)])
  vi.setSystemTime(NOON + 17 * MINUTE_MS)
  wakeUp()
  pass(0)
  sync([visitIn(40)])
  vi.setSystemTime(NOON + 41 * MINUTE_MS)
  wakeUp()
  pass(60)
  expect(reminded).toEqual(['Ada after 17'])
})
