import { toast } from 'sonner'
import { afterAll, expect, test, vi } from 'vitest'
import { ownRequest } from '@/config/backend/own-request'
import { pushInAppNotification, useInAppNotificationStore } from '@/services/notifications'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import { awaitUser, clearSignedIn, markSignedIn, userArrived } from '.'
import { leaveEndedSession } from './session-expiry'

function signIn(userId: number) {
  awaitUser()
  markSignedIn()
  userArrived(userId)
}
// Other tests share the page, on which nothing is saved while its user is away.
afterAll(() => signIn(2))

/** A team is made over a slow connection, and its members are invited next. */
function startTeam() {
  const invite = vi.fn(() => Promise.resolve())
  let created = () => {}
  const slowAnswer = new Promise<void>((resolve) => (created = resolve))
  const done = vi.fn()
  void ownRequest(async (step) => {
    await step(() => slowAnswer)
    await step(invite)
  }).then(done)
  return { created, invite, done }
}

test.each([
  { next: 'the same person, who goes on', id: 2, times: 1 },
  { next: 'somebody else, under whose name nothing is sent', id: 1, times: 0 },
])('a late answer finds $next', async ({ id, times }) => {
  signIn(2)
  const team = startTeam()
  clearSignedIn()
  team.created()
  await new Promise((resolve) => setTimeout(resolve))
  expect(team.invite).not.toHaveBeenCalled()
  signIn(id)
  await new Promise((resolve) => setTimeout(resolve))
  expect(team.invite).toHaveBeenCalledTimes(times)
  expect(team.done).toHaveBeenCalledTimes(times)
})

test('a guest asks for nobody, and gets every answer', async () => {
  signIn(2)
  clearSignedIn()
  expect(await ownRequest(() => Promise.resolve('signed in'))).toBe('signed in')
})

test('no notice about a patient outlasts the session', () => {
  signIn(2)
  toast.success('Helen Marsh was moved to the trash')
  pushInAppNotification({ kind: 'browser-extension-instant-session', visitType: 'telehealth' })
  // As the guards do when they find that another tab has signed out.
  clearSignedIn()
  expect(toast.getToasts()).toEqual([])
  expect(useInAppNotificationStore.getState().notifications).toEqual([])
})

test('whoever comes back hears that their session took uploads along', async () => {
  signIn(2)
  const forget = registerUnfinishedWork({ kind: 'file', isUnfinished: () => true, isLostBy: () => true })
  await leaveEndedSession()
  forget()
  signIn(2)
  expect(toast.getToasts()).toMatchObject([{ title: expect.stringContaining('still uploading') }])
})
