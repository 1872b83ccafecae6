import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ToastPayload } from '../shared/bridge-records'
import { createAskedStart, HEARD_WITHIN_MS } from './asked-start'
import { setStartableVisits } from './startable-visits'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  setStartableVisits([])
  vi.useRealTimers()
})

function openStart() {
  const main = { isFocused: false }
  const shown = new Map<string, ToastPayload>()
  const start = createAskedStart({
    pushToast: (card) => shown.set(card.id, card),
    removeToast: (id) => shown.delete(id),
    isMainWindowFocused: () => main.isFocused,
  })
  return { start, main, shown: () => [...shown.values()] }
}

const failed = (of: object) => [{ id: 'start-failed-asked', kind: 'start-failed', sound: true, ...of }]

test('a start of which nothing is heard has its card until somebody is heard', () => {
  setStartableVisits([{ id: 12, startDate: '2026-12-30T10:00:00Z', name: 'Follow-up' }])
  const { start, shown } = openStart()
  start.askForVisit(12)
  vi.advanceTimersByTime(HEARD_WITHIN_MS - 1)
  expect(shown()).toEqual([])
  vi.advanceTimersByTime(1)
  expect(shown()).toEqual(failed({ visit: { id: 12, name: 'Follow-up' } }))
  start.settle()
  expect(shown()).toEqual([])

  start.ask({})
  start.settle()
  vi.advanceTimersByTime(HEARD_WITHIN_MS)
  start.miss(null)
  expect(shown()).toEqual([])
})

test('whoever looks at the main window sees there what a start waits for, until another window is in front', () => {
  const { start, main, shown } = openStart()
  main.isFocused = true
  start.ask({})
  vi.advanceTimersByTime(3 * HEARD_WITHIN_MS)
  expect(shown()).toEqual([])
  main.isFocused = false
  vi.advanceTimersByTime(HEARD_WITHIN_MS)
  expect(shown()).toEqual(failed({}))
  start.miss({ id: 30, name: 'Ada' })
  expect(shown()).toEqual(failed({ visit: { id: 30, name: 'Ada' } }))
})

test('a start that ends with its sign-in is told of without a name', () => {
  setStartableVisits([{ id: 12, startDate: '2026-12-30T10:00:00Z', name: 'Follow-up' }])
  const { start, shown } = openStart()
  start.askForVisit(12)
  start.followSignIn(false)
  vi.advanceTimersByTime(HEARD_WITHIN_MS)
  expect(shown()).toEqual(failed({}))
  start.followSignIn(true)
  expect(shown()).toEqual([])
})
