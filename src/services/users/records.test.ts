import { expect, test } from 'vitest'
import { toCamelCaseKeys } from '@/config/backend/key-case'
import { currentUserSchema } from './records'
import { storedUser } from './user-fixture'

const read = (changes?: object) => currentUserSchema.safeParse(toCamelCaseKeys(storedUser(changes)))

test('a user without the newer fields still signs in, as a clinician who works alone', () => {
  expect(read().data).toMatchObject({
    weekStartsOn: 'sunday',
    teamRole: 'clinician',
    teamKind: 'individual',
    teamName: null,
    baaCovered: false,
    onboarding: { desktopAppCompletedAt: null, calendarMethod: null, mobileAppCompletedAt: null },
  })
})

test('a set-up method of a later release hides neither the step nor its neighbours', () => {
  const onboarding = { desktopAppMethod: 'sideloaded', desktopAppCompletedAt: '2031-05-04T09:30:00.000Z' }
  expect(read({ onboarding }).data?.onboarding).toMatchObject({
    desktopAppMethod: null,
    desktopAppCompletedAt: '2031-05-04T09:30:00.000Z',
  })
})

test.each([{ email_address: 'obs&gyn@clinic.example' }, { templates_count: null }])(
  'an answer with %o locks nobody out',
  (change) => {
    expect(read(change).success).toBe(true)
  },
)

test.each([
  { email_address: 'nobody' },
  { templates_count: -1 },
  { total_visits_count: 1.5 },
  { id: undefined },
])('an answer with %o is refused', (change) => {
  expect(read(change).success).toBe(false)
})
