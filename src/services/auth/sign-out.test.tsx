import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DesktopBridge } from '@desktop/bridge'
import { apiClient } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { recordDrivePicks, rememberCalendarConnection, withRecentDrivePicks } from '@/services/device-memory'
import {
  beforeSignOut,
  endCurrentSession,
  getAuthStoreState,
  holdSession,
  logout,
  markSignedIn,
  onSignedOut,
  openByLink,
  performLogout,
  registerLogoutCallback,
} from './index'

const sent: string[] = []
apiClient.defaults.adapter = (config) => {
  sent.push(`${config.method} ${config.url}`)
  return Promise.reject(new Error('Offline'))
}

beforeEach(() => {
  sent.length = 0
  markSignedIn()
})

afterEach(() => {
  delete window.desktopBridge
  vi.useRealTimers()
})

test('a token file that cannot be deleted does not keep anybody signed in', async () => {
  const events: string[] = []
  const shell: Pick<DesktopBridge, 'deleteAuthToken'> = {
    deleteAuthToken: () => Promise.reject(new Error('The file is locked')),
  }
  Object.assign(window, { desktopBridge: shell })
  rememberCalendarConnection(true)
  recordDrivePicks([{ id: 'a', name: 'Plan.pdf' }])
  onSignedOut(() => events.push('signed out'))
  registerLogoutCallback(() => {
    throw new Error('A part of the page is broken')
  })
  registerLogoutCallback(() => events.push(`last, with ${withRecentDrivePicks([]).length} picks`))

  await performLogout({ isExpectedBack: false })

  expect(getAuthStoreState()).toMatchObject({ isAuthenticated: false, accessToken: null })
  expect(localStorage.getItem('google-calendar-storage')).toContain('"hadConnection":false')
  expect(events).toEqual(['signed out', 'last, with 0 picks'])
})

test('what is unsaved goes to the backend before the session ends, but keeps nobody waiting', async () => {
  vi.useFakeTimers()
  beforeSignOut(async () => void sent.push('live visit'))
  beforeSignOut(() => new Promise(() => {}))
  const signOut = logout().catch(() => {})
  await vi.advanceTimersByTimeAsync(4_900)
  expect(sent).toEqual(['live visit'])
  await vi.advanceTimersByTimeAsync(200)
  await signOut
  expect(sent).toEqual(['live visit', 'post auth/logout'])
})

test('another sign-in ends the session before it, even offline, and only when there is one', async () => {
  vi.useFakeTimers()
  queryClient.setQueryData(['patients'], ['Helen Marsh'])
  const ended = vi.fn()
  void endCurrentSession().then(ended)
  await vi.waitFor(async () => {
    await vi.runAllTimersAsync()
    expect(ended).toHaveBeenCalledWith('ended')
  })
  expect(getAuthStoreState().isAuthenticated).toBe(false)
  expect(queryClient.getQueryData(['patients'])).toBeUndefined()
  await vi.waitFor(() => expect(sent).toContain('post auth/logout'))

  sent.length = 0
  await endCurrentSession()
  expect(sent).toEqual([])
})

test('no other sign-in ends a session in which a tab records', async () => {
  const letGo = holdSession()
  await vi.waitFor(async () => expect((await navigator.locks.query()).held).not.toEqual([]))
  expect(await endCurrentSession({ force: true })).toBe('sessionHeld')
  const open = vi.fn(async () => {})
  expect(await openByLink(open)).toBe('sessionHeld')
  expect([getAuthStoreState().isAuthenticated, open.mock.calls, sent]).toEqual([true, [], []])
  letGo()
})
