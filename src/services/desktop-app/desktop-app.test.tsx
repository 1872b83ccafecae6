import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { env } from '@/config/environment/env'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { markSignedIn, useAuthStore } from '@/services/auth'
import { userQueries } from '@/services/users'
import { openDesktopApp, startDesktopDownload } from './index'

beforeEach(() => useAuthStore.getState().clearAuthenticated())
afterEach(() => void vi.useRealTimers())

test.each([
  { after: 'nothing happens', happens: () => {}, calls: 1 },
  { after: 'the page loses the focus', happens: () => window.dispatchEvent(new Event('blur')), calls: 0 },
  {
    after: 'the page is hidden',
    happens: () => document.dispatchEvent(new Event('visibilitychange')),
    calls: 0,
  },
])('the fallback for a missing desktop application runs $calls times when $after', ({ happens, calls }) => {
  vi.useFakeTimers()
  const onNothingOpened = vi.fn()
  openDesktopApp(onNothingOpened)
  happens()
  vi.advanceTimersByTime(1_199)
  expect(onNothingOpened).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(onNothingOpened).toHaveBeenCalledTimes(calls)
})

test('a download opens the installer, and is noted for a signed-in user only', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const requests = fakeBackend(() => ({ data: null }))
  startDesktopDownload('sidebar', 'windows')
  expect(open).toHaveBeenLastCalledWith(env.DOWNLOAD_URL_WINDOWS, '_blank', 'noopener,noreferrer')
  expect(requests).toEqual([])

  markSignedIn()
  startDesktopDownload('sidebar', 'mac')
  expect(open).toHaveBeenLastCalledWith(env.DOWNLOAD_URL_MAC, '_blank', 'noopener,noreferrer')
  await vi.waitFor(() => expect(requests).toEqual([{ on: 'POST me/desktop/download' }]))
  expect(queryClient.getQueryData(userQueries.me.queryKey)).toBeUndefined()
})
