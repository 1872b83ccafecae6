/*
 * Runs useWidgetAgenda in a browser against a fake backend and follows its status through a
 * session's life. One test ends the session on the backend, signs out and signs in again; one
 * retries a failed question; one checks which users get no appointments request. The auth store
 * and the query client are shared by all tests, so each starts signed in and leaves both cleared
 * behind it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { queryClient } from '@/config/queries/query-client'
import { getAuthStoreState, markSignedIn } from '@/services/auth'
import { storedUser } from '@/services/users/user-fixture'
import { useWidgetAgenda } from './use-widget-agenda'

const NOW = new Date('2031-05-04T09:00:00')
const SESSION_OVER = { status: 401, code: 'unauthenticated' }
const EMPTY_DAY = { data: { appointments: [], calendar_unreachable: false } }

/**
 * Taken before any test rewrites the address, so that it can be put back afterwards.
 */
const address = location.href
beforeEach(() => {
  // An overlay window leaves it to the main window to end a session.
  history.replaceState(null, '', '?widget=1')
  markSignedIn()
})
afterEach(() => {
  history.replaceState(null, '', address)
  getAuthStoreState().clearAuthenticated()
  queryClient.clear()
})

test('a session that the backend has ended shows as signed out until somebody signs in', async () => {
  // The fake reads this variable at each request, so assigning to it changes the next answer
  // without setting up a new backend.
  let appointments: typeof EMPTY_DAY | typeof SESSION_OVER = EMPTY_DAY
  const sent = fakeBackend(({ on }) =>
    on === 'GET me' ? { data: storedUser({ baa_covered: true }) } : appointments,
  )
  const { result, act } = await renderHook(() => useWidgetAgenda(NOW), inApp)
  const status = () => result.current.status
  await vi.waitFor(() => expect(status()).toBe('ready'))
  expect(sent.at(-1)?.query).toEqual({ grace_minutes: 60, window_hours: 48 })

  appointments = SESSION_OVER
  // Only the appointments are refused here: GET me still answers with the user. The refusal must
  // therefore be remembered apart from the user's data.
  await act(() => queryClient.refetchQueries({ type: 'active' }))
  await vi.waitFor(() => expect(status()).toBe('signedOut'))
  // Nothing may still be in flight, which would show that the refusal had set off another round of
  // requests.
  expect(queryClient.isFetching()).toBe(0)

  appointments = EMPTY_DAY
  await act(() => getAuthStoreState().clearAuthenticated())
  // Queries may be registered again by the hook that is still mounted, so only entries that hold
  // data count as left over.
  expect(queryClient.getQueriesData({}).filter(([, data]) => data)).toEqual([])
  await act(() => markSignedIn())
  await vi.waitFor(() => expect(status()).toBe('ready'))
})

test('a question that failed keeps its message while it is asked again', async () => {
  // The second answer never settles, which holds the hook in its retrying state long enough to be
  // seen.
  const answers = [() => ({ status: 403, code: 'forbidden' }), () => new Promise<never>(() => {})]
  // The last answer is kept rather than shifted out, so any further request also stays pending.
  fakeBackend(() => (answers.length > 1 ? answers.shift() : answers[0])!())
  const { result } = await renderHook(() => useWidgetAgenda(NOW), inApp)
  await vi.waitFor(() => expect(result.current).toMatchObject({ status: 'error', isRetrying: false }))
  // The check narrows the type, since retry belongs to the error state; the wait above has already
  // established it.
  if (result.current.status === 'error') result.current.retry()
  await vi.waitFor(() => expect(result.current).toMatchObject({ status: 'error', isRetrying: true }))
})

test.each([
  { user: storedUser({ baa_covered: false }), status: 'baaRequired' },
  { user: storedUser({ team_kind: 'clinic', team_role: 'it_admin' }), status: 'cannotRecord' },
  { user: null, status: 'error' },
])(
  'without an agreement, a role that records, or an answer no appointments are asked for: $status',
  async ({ user, status }) => {
    const sent = fakeBackend(() => (user ? { data: user } : { status: 403, code: 'forbidden' }))
    const { result } = await renderHook(() => useWidgetAgenda(NOW), inApp)
    await vi.waitFor(() => expect(result.current.status).toBe(status))
    // The whole list is compared, so a single request for appointments would fail the test.
    expect(sent).toEqual([{ on: 'GET me' }])
  },
)
