import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { queryClient } from '@/config/queries/query-client'
import { markSignedIn, useAuthStore } from '@/services/auth'
import { stampMeTimestamp } from './cached-me'
import { useDeleteAccount, useRecordMicPermissionGranted } from './change-me'
import { useMe, userQueries } from './queries'
import { useTimezoneSync } from './timezone-sync'
import { storedUser } from './user-fixture'
import { useUserLocalFlag } from './user-local-flag'

const cachedMe = () => queryClient.getQueryData(userQueries.me.queryKey)

beforeEach(() => {
  queryClient.clear()
  localStorage.clear()
  useAuthStore.getState().clearAuthenticated()
})

test('the user is asked for only while someone is signed in', async () => {
  const requests = fakeBackend(() => ({ data: storedUser() }))
  const { result } = await renderHook(() => useMe(), inApp)
  expect(requests).toEqual([])
  markSignedIn()
  await vi.waitFor(() => expect(result.current.data?.name).toBe('Daniel Brandt'))
})

test('a milestone keeps its first time', async () => {
  const grantedAt = '2031-05-01T08:00:00.000Z'
  fakeBackend(() => ({
    data: storedUser({ mic_permission_granted_at: grantedAt, mic_permission_source: 'web' }),
  }))
  await queryClient.fetchQuery(userQueries.me)

  const { result } = await renderHook(() => useRecordMicPermissionGranted(), inApp)
  await result.current.mutateAsync('desktop_app')
  expect(cachedMe()).toMatchObject({ micPermissionGrantedAt: grantedAt, micPermissionSource: 'web' })

  stampMeTimestamp('desktopDownloadClickedAt')
  const clickedAt = cachedMe()?.desktopDownloadClickedAt
  expect(Date.parse(clickedAt ?? '')).toBeGreaterThan(0)
  stampMeTimestamp('desktopDownloadClickedAt')
  expect(cachedMe()?.desktopDownloadClickedAt).toBe(clickedAt)
})

test('a time zone that got no answer is sent again when the user is read, and one that is refused is not', async () => {
  const isSent = ({ on }: { on: string }) => on === 'PUT me/timezone'
  const requests = fakeBackend((request) => {
    if (!isSent(request)) return { data: storedUser({ timezone: null }) }
    return requests.filter(isSent).length === 1 ? 'no answer' : { status: 404, code: 'not_found' }
  })
  markSignedIn()
  await renderHook(() => useTimezoneSync(), inApp)
  const readAgain = () => queryClient.refetchQueries(userQueries.me)
  await vi.waitFor(async () => {
    await readAgain()
    expect(requests.filter(isSent)).toHaveLength(2)
  })
  for (const _ of [1, 2, 3]) await readAgain()
  expect(requests.filter(isSent)).toHaveLength(2)
})

test('an account is deleted with the reason in the wire form', async () => {
  const requests = fakeBackend(() => ({ data: null }))
  const { result } = await renderHook(() => useDeleteAccount(), inApp)
  await result.current.mutateAsync({ userId: 4, reason: 'other', additionalFeedback: 'Retiring' })
  expect(requests).toEqual([
    { on: 'DELETE users/4', body: { reason: 'other', additional_feedback: 'Retiring' } },
  ])
})

test('a flag of a user is known once the user is, and set for every component at once', async () => {
  fakeBackend(() => ({ data: storedUser() }))
  const useFlag = () => useUserLocalFlag((userId) => `card-dismissed:${userId}`)
  const { result } = await renderHook(useFlag, inApp)
  const elsewhere = await renderHook(useFlag, inApp)
  expect(result.current).toMatchObject({ isReady: false, isSet: false })

  markSignedIn()
  await vi.waitFor(() => expect(result.current.isReady).toBe(true))
  expect(result.current.isSet).toBe(false)
  result.current.set()
  await vi.waitFor(() => expect(elsewhere.result.current.isSet).toBe(true))
  expect(localStorage.getItem('card-dismissed:4')).toBe('1')
})
