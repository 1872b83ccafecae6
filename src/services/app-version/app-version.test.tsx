/*
 * Checks when the backend's verdict makes a desktop update required, and that the question carries
 * the shell's own version.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { queryClient } from '@/config/queries/query-client'
import { useIsDesktopUpdateRequired } from './index'

afterEach(() => {
  delete window.desktopBridge
  queryClient.clear()
})

// In the last case the verdict demands an update but '2.4' has two parts instead of three, and the
// answer does not count as a requirement.
test.each([
  { status: 'update_required', minimumVersion: '2.4.0', isRequired: true },
  { status: 'up_to_date', minimumVersion: '2.3.0', isRequired: false },
  { status: 'update_required', minimumVersion: '2.4', isRequired: false },
])('$status with $minimumVersion as the oldest: $isRequired', async ({ isRequired, ...answer }) => {
  Object.assign(window, { desktopBridge: { getAppVersion: () => Promise.resolve('2.3.1') } })
  const sent = fakeBackend(() => ({ data: answer }))
  const { result } = await renderHook(useIsDesktopUpdateRequired, inApp)
  await vi.waitFor(() => expect(sent).toHaveLength(1))
  // The result is false before an answer too, so the request has to be over before false proves
  // anything.
  await vi.waitFor(() => expect(queryClient.isFetching()).toBe(0))
  expect(sent).toEqual([{ on: 'GET version/desktop', query: { app_version: '2.3.1' } }])
  await vi.waitFor(() => expect(result.current).toBe(isRequired))
})
