import { expect, test } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { googleCalendarMutations } from './api'

test.each([
  { id: 'work', isSynced: true, calendarIds: ['home', 'work'] },
  { id: 'home', isSynced: false, calendarIds: [] },
])('switching $id leaves the others as another device has set them', async ({ calendarIds, ...change }) => {
  const calendar = (id: string, isSynced: boolean) => ({
    id,
    summary: id,
    isPrimary: false,
    isSynced,
    isEnabled: true,
  })
  const calendars = [calendar('home', true), calendar('work', false), calendar('family', false)]
  const connection = {
    status: 'connected',
    providerAccountEmail: null,
    connectedAt: null,
    hasCalendarListScope: true,
    calendarUnreachable: false,
    calendars,
  }
  const sent = fakeBackend(() => ({ data: connection }))
  await googleCalendarMutations.switchCalendar(change)
  expect(sent.at(-1)?.body).toEqual({ calendar_ids: calendarIds })
})
