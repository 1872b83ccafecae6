import { createMemoryHistory, createRootRoute, createRoute, createRouter } from '@tanstack/react-router'
import { AxiosError, type AxiosAdapter } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { getAuthStoreState, markSignedIn, onSignedOut, registerRouter, setAccessToken } from './index'

const leftPage = vi.fn()
onSignedOut(leftPage)

/** Refuses every request after the given time, as the backend does once a session has ended. */
const expiredAfter =
  (delayMs: number): AxiosAdapter =>
  async (config) => {
    await new Promise((resolve) => setTimeout(resolve, delayMs))
    const response = { status: 401, statusText: '', headers: {}, data: {}, config }
    throw new AxiosError('Signed out', undefined, config, null, response)
  }

async function openPage(address: string) {
  const root = createRootRoute()
  const page = createRoute({ getParentRoute: () => root, path: '$' })
  const history = createMemoryHistory({ initialEntries: ['/', address] })
  const router = createRouter({ routeTree: root.addChildren([page]), history })
  await router.load()
  registerRouter(router)
  return router
}

beforeEach(() => {
  leftPage.mockClear()
  queryClient.clear()
  markSignedIn()
})

test('three expired answers lead to one sign-out and keep the way back', async () => {
  const router = await openPage('/visits/12?tab=notes')
  queryClient.setQueryData(['patients'], ['Helen Marsh'])
  const requests = [0, 0, 60].map((delayMs) => apiClient.get('visits', { adapter: expiredAfter(delayMs) }))
  const results = await Promise.allSettled(requests)

  expect(results.map((result) => result.status)).toEqual(['rejected', 'rejected', 'rejected'])
  expect(leftPage).toHaveBeenCalledOnce()
  expect(queryClient.getQueryData(['patients'])).toBeUndefined()
  expect(router.state.location).toMatchObject({
    pathname: '/login',
    search: { redirect: '/visits/12?tab=notes' },
  })
  expect(router.history.length).toBe(2)
})

test('a session that expires while the page is being left ends only if the user stays', async () => {
  await openPage('/')
  vi.useFakeTimers()
  window.dispatchEvent(new Event('beforeunload'))
  const request = apiClient.get('visits', { adapter: expiredAfter(0) }).catch(() => {})
  await vi.advanceTimersByTimeAsync(9_000)
  expect(leftPage).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2_000)
  vi.useRealTimers()
  await request
  expect(leftPage).toHaveBeenCalledOnce()
})

test('late answers to requests from before a sign-in leave it alone', async () => {
  await openPage('/')
  const fromSessionBefore = apiClient.get('visits', { adapter: expiredAfter(60) })
  await expect(apiClient.get('visits', { adapter: expiredAfter(0) })).rejects.toThrow('Signed out')
  const fromSignedOutPage = apiClient.get('visits', { adapter: expiredAfter(60) })
  markSignedIn()
  await Promise.allSettled([fromSessionBefore, fromSignedOutPage])
  expect(getAuthStoreState().isAuthenticated).toBe(true)
})

test.each([
  { page: '/login?redirect=%2Fvisits', leadsTo: '/login?redirect=%2Fvisits' },
  { page: '/auth/sorvanta/handoff?code=x', leadsTo: '/login' },
])('a session that expires on $page ends on $leadsTo', async ({ page, leadsTo }) => {
  const router = await openPage(page)
  await apiClient.get('me', { adapter: expiredAfter(0) }).catch(() => {})
  expect(router.state.location.href).toBe(leadsTo)
})

test('only the flag survives a reload, never the token', () => {
  setAccessToken('secret')
  expect(JSON.parse(localStorage.getItem('auth-storage') ?? '')).toEqual({
    state: { isAuthenticated: true },
    version: 0,
  })
})
