import { focusManager } from '@tanstack/react-query'
import { beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { queryClient } from '@/config/queries/query-client'
import { clearAccessToken, setAccessToken } from '@/services/auth'
import { useDesktopCalendarClaim } from './desktop-connection'
import { useCalendarEvents } from './queries'

beforeEach(() => {
  queryClient.clear()
  clearAccessToken()
})

test('a grant from the system browser waits for the sign-in and is claimed once', async () => {
  const requests = fakeBackend(() => ({ data: null }))
  let handOver = (_claim: string) => {}
  Object.assign(window, {
    desktopBridge: {
      onCalendarClaim: (callback: (claim: string) => void) => {
        handOver = callback
        return () => {}
      },
    },
  })
  await renderHook(() => useDesktopCalendarClaim(), inApp)

  handOver('grant-1')
  handOver('grant-1')
  await settle()
  expect(requests).toEqual([])

  setAccessToken('token')
  handOver('grant-1')
  await vi.waitFor(() => expect(requests).not.toEqual([]))
  await settle()
  expect(requests).toEqual([
    { on: 'POST integrations/google-calendar/connection/claim', body: { claim: 'grant-1' } },
  ])
})

test('events are not asked for again while Google wants a new consent', async () => {
  const requests = fakeBackend(() => ({ status: 409, code: 'calendar_connection_needs_reconnect' }))
  const period = { from: '2031-05-04T00:00:00.000Z', to: '2031-05-11T00:00:00.000Z' }
  const { result } = await renderHook(() => useCalendarEvents(period), inApp)
  await vi.waitFor(() => expect(result.current.isError).toBe(true))

  focusManager.setFocused(false)
  focusManager.setFocused(true)
  await renderHook(() => useCalendarEvents(period), inApp)
  await settle()
  expect(requests).toEqual([{ on: 'GET integrations/google-calendar/events', query: period }])
})

/** Long enough for a request that should not be sent to show. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 50))
