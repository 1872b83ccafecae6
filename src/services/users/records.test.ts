import { expect, test } from 'vitest'
import { currentUserSchema } from './records'

const LEAST_ANSWER = {
  id: 1,
  name: 'Olivia Reyes',
  emailAddress: 'owner@demo.example',
  createdAt: '2031-05-04T09:30:00.000Z',
  referralSource: null,
  lastVisitDuration: null,
  defaultNoteTemplateId: null,
  templatesCount: 0,
  totalVisitsCount: 0,
  onboardingCompleted: false,
}

test('a user without the newer fields still signs in, as a clinician who works alone', () => {
  expect(currentUserSchema.parse(LEAST_ANSWER)).toMatchObject({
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
  expect(currentUserSchema.parse({ ...LEAST_ANSWER, onboarding }).onboarding).toMatchObject({
    desktopAppMethod: null,
    desktopAppCompletedAt: '2031-05-04T09:30:00.000Z',
  })
})

test.each([{ emailAddress: 'nobody' }, { templatesCount: -1 }, { totalVisitsCount: 1.5 }, { id: undefined }])(
  'an answer with %o is refused',
  (change) => {
    expect(currentUserSchema.safeParse({ ...LEAST_ANSWER, ...change }).success).toBe(false)
  },
)
