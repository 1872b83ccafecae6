import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CARD_EVENT as event } from '@/config/testing/card-event'
import { fakeShell } from '@/config/testing/fake-shell'
import { useInAppNotificationStore } from './in-app-notifications'
import { notifyReminderStartFailed } from './start-failed'

beforeEach(() => {
  vi.useFakeTimers({ now: Date.parse(event.startDate) + 60_000 })
  // Other tests share the cards.
  useInAppNotificationStore.setState({ notifications: [] })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('that a session did not start is of no use any more when its event is over', async () => {
  const shown = () => useInAppNotificationStore.getState().notifications.length
  notifyReminderStartFailed(event, { declined: true })
  await vi.advanceTimersByTimeAsync(28 * 60_000)
  expect(shown()).toBe(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(shown()).toBe(0)
})

test('the desktop’s card goes with the event, too', async () => {
  vi.stubGlobal('window', {})
  const { told } = fakeShell()
  notifyReminderStartFailed(event)
  await vi.advanceTimersByTimeAsync(28 * 60_000)
  expect(told).toEqual([['reminderStartFailed', { id: 'start-failed-primary:e7', event }]])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(told.slice(1)).toEqual([['reminderStartFailedClear', 'start-failed-primary:e7']])
})
