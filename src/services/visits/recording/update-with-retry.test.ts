import { MutationObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@/config/testing/fake-backend'
import { queryClient } from '@/config/queries/query-client'
import { awaitUser, markSignedIn, userArrived } from '@/services/auth'
import type { VisitUpdate } from '../requests'
import { storedVisit } from '../visit-fixtures'
import { isAnyVisitCompletionPending, orderedVisitUpdate } from './ordered-updates'
import { updateVisitWithRetry } from './update-with-retry'

const browser = { onLine: true }

beforeEach(() => {
  browser.onLine = true
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('navigator', browser)
  vi.stubGlobal('window', new EventTarget())
  // Other tests share the page, and may have left it to somebody else or to nobody.
  awaitUser()
  markSignedIn()
  userArrived(1)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const completed = { data: storedVisit() }
const alreadyCompleted = { status: 409, code: 'visit_already_completed' }
const complete: VisitUpdate = { id: 12, status: 'completed' }

const sessionExpired = { status: 401, code: 'unauthenticated' }

type Answer = typeof completed | typeof alreadyCompleted | 'no answer'

/** Plays the answers in turn, the last one for ever, and notes the second at which each request came. */
function backendThatAnswers(...answers: Answer[]) {
  const seconds: number[] = []
  const requests = fakeBackend(() => {
    seconds.push(Date.now() / 1_000)
    return answers[Math.min(seconds.length, answers.length) - 1] ?? 'no answer'
  })
  return { requests, seconds }
}

const outcome = (update: Promise<unknown>) =>
  update.then(
    () => 'saved',
    () => 'failed',
  )

test('a completion gets through a bad connection after waits of 2, 4 and 8 seconds', async () => {
  const { seconds } = backendThatAnswers('no answer', { status: 503, code: '' }, 'no answer', completed)
  const update = outcome(updateVisitWithRetry(complete))
  await vi.runAllTimersAsync()
  expect(await update).toBe('saved')
  expect(seconds).toEqual([0, 2, 6, 14])
})

test('after ten failures it gives up', async () => {
  const { seconds } = backendThatAnswers('no answer')
  const update = outcome(updateVisitWithRetry(complete))
  await vi.runAllTimersAsync()
  expect(await update).toBe('failed')
  expect(seconds).toEqual([0, 2, 6, 14, 24, 34, 44, 54, 64, 74])
})

test('"already completed" is a success only when an earlier try may have done it', async () => {
  backendThatAnswers(alreadyCompleted)
  expect(await outcome(updateVisitWithRetry(complete))).toBe('failed')

  const { requests } = backendThatAnswers('no answer', alreadyCompleted, completed)
  const update = updateVisitWithRetry(complete)
  await vi.runAllTimersAsync()
  expect(await update).toMatchObject({ id: 12, status: 'completed' })
  expect(requests.map(({ on }) => on)).toEqual(['PUT visits/12', 'PUT visits/12', 'GET visits/12'])
})

test('what the backend refuses or cannot do is not sent again', async () => {
  const { seconds } = backendThatAnswers({ status: 500, code: 'server_error' })
  expect(await outcome(updateVisitWithRetry(complete))).toBe('failed')
  expect(seconds).toEqual([0])
})

test('offline it tries for as long as it takes, and at once when the network returns', async () => {
  browser.onLine = false
  const { seconds } = backendThatAnswers(...Array<Answer>(13).fill('no answer'), completed)
  const update = outcome(updateVisitWithRetry(complete))
  await vi.advanceTimersByTimeAsync(12_500)
  expect(seconds).toHaveLength(13)

  browser.onLine = true
  window.dispatchEvent(new Event('online'))
  expect(await update).toBe('saved')
  expect(seconds.at(-1)).toBe(12.5)
})

test.each([
  { next: 'the same person', id: 1, end: 'saved', requests: 2 },
  { next: 'somebody else', id: 2, end: 'not sent', requests: 1 },
])('an update whose session has expired meets $next and is $end', async ({ id, end, requests }) => {
  const { seconds } = backendThatAnswers(sessionExpired, completed)
  const update = outcome(updateVisitWithRetry(complete))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(seconds).toEqual([0])

  markSignedIn()
  userArrived(id)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await Promise.race([update, Promise.resolve('not sent')])).toBe(end)
  expect(seconds).toHaveLength(requests)
})

test('an aborted update fails at once, also while it waits', async () => {
  const { seconds } = backendThatAnswers('no answer')
  const given = new AbortController()
  const update = outcome(updateVisitWithRetry({ ...complete, signal: given.signal }))
  await vi.advanceTimersByTimeAsync(1_000)
  given.abort()
  expect(await update).toBe('failed')
  expect(seconds).toEqual([0])
})

test('updates of one visit reach the backend one after the other, another visit is not held up', async () => {
  const answers: (() => void)[] = []
  const requests = fakeBackend(() => new Promise((resolve) => answers.push(() => resolve(completed))))
  const sent = () => requests.map(({ on, body }) => [on, body])
  const send = (update: VisitUpdate) =>
    new MutationObserver(queryClient, orderedVisitUpdate(update.id)).mutate(update)

  const first = send({ id: 12, personalNotes: 'Sleeps badly' })
  const second = send({ id: 12, status: 'completed' })
  void send({ id: 13, status: 'completed' })
  await vi.advanceTimersByTimeAsync(0)
  expect(sent()).toEqual([
    ['PUT visits/12', { personal_notes: 'Sleeps badly' }],
    ['PUT visits/13', { status: 'completed' }],
  ])

  expect(isAnyVisitCompletionPending()).toBe(true)

  answers[0]?.()
  await first
  await vi.advanceTimersByTimeAsync(0)
  expect(sent().at(-1)).toEqual(['PUT visits/12', { status: 'completed' }])
  answers.forEach((answer) => answer())
  await second
})

test('an aborted update makes way for the next one of its visit', async () => {
  const { requests } = backendThatAnswers('no answer', completed)
  const given = new AbortController()
  const send = (update: VisitUpdate) =>
    new MutationObserver(queryClient, orderedVisitUpdate(12)).mutate(update)

  const first = outcome(send({ id: 12, duration: 10, signal: given.signal }))
  const second = outcome(send(complete))
  await vi.advanceTimersByTimeAsync(500)
  given.abort()
  expect([await first, await second]).toEqual(['failed', 'saved'])
  expect(requests).toHaveLength(2)
})
