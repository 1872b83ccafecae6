/*
 * Runs the settling and the title polling of a chat against a fake backend and a fake clock. The
 * tests share the real queryClient and chat 7, so the cache is cleared after each of them. Where a
 * screen matters, a QueryObserver plays its part and sends a first request of its own, which the
 * counts have to allow for.
 */
import { QueryObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import type { ChatPage } from './cached-lists'
import { storedChat } from './chat-fixture'
import { pollChatTitle } from './poll-title'
import { chatKeys, chatQueries } from './queries'
import { refetchChatUntilSettled } from './settle-chat'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  queryClient.clear()
})

const answered = (title: string | null) => ({ data: toSnakeCaseKeys(storedChat({ title })) })

/** As a screen that shows the chat. */
const look = () =>
  new QueryObserver(queryClient, { ...chatQueries.detail(7), retry: false }).subscribe(() => {})

test('a chat on screen is read until the backend answers, or a newer run begins', async () => {
  // A refusal that does not mean lost access, so the loop keeps trying.
  let answer: object = { status: 500, code: 'server_error' }
  const requests = fakeBackend(() => answer)
  const leave = look()
  await vi.advanceTimersByTimeAsync(0)
  let isCurrent = true
  const settled = refetchChatUntilSettled(7, () => isCurrent)
  const readAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1_000)
    // Leaves out the request that the observer sent when it subscribed.
    return requests.length - 1
  }
  // Readings fall at 0, 3, 9 and 21 seconds, as the wait doubles from 3 to 6 to 12. The checks at
  // 1, 4, 10 and 22 seconds each come one second after a reading.
  expect([await readAfter(1), await readAfter(3), await readAfter(6), await readAfter(12)]).toEqual([
    1, 2, 3, 4,
  ])
  answer = answered('Title')
  // The next wait is 24 seconds, so the reading at 45 seconds gets the title, and the clock now
  // stands at 46.
  await readAfter(24)
  expect(await settled).toBe(true)

  answer = { status: 500, code: 'server_error' }
  const overtaken = refetchChatUntilSettled(7, () => isCurrent)
  await readAfter(1)
  // The run is overtaken during its first 3-second wait. The loop sees that only when the wait is
  // over, hence the further 3 seconds.
  isCurrent = false
  await readAfter(3)
  expect(await overtaken).toBe(false)
  leave()
})

test('a reading that began before the answer was stored does not count', async () => {
  let deliver = () => {}
  const requests = fakeBackend(async () => {
    // The observer's request hangs until `deliver` is called; the one that the refetch sends is
    // answered at once.
    if (requests.length > 1) return answered('After')
    await new Promise<void>((resolve) => (deliver = resolve))
    return answered('Before')
  })
  const leave = look()
  await vi.advanceTimersByTimeAsync(1)
  const settled = refetchChatUntilSettled(7, () => true)
  await vi.advanceTimersByTimeAsync(1)
  // The old answer arrives last. It must not overwrite the newer one, which holds because the
  // refetch cancelled the first reading before it began its own.
  deliver()
  await vi.advanceTimersByTimeAsync(1)
  expect(await settled).toBe(true)
  expect(queryClient.getQueryData(chatQueries.detail(7).queryKey)?.title).toBe('After')
  leave()
})

test('a chat that no screen shows is read as well', async () => {
  fakeBackend(() => answered('After'))
  expect(await refetchChatUntilSettled(7, () => true)).toBe(true)
  expect(queryClient.getQueryData(chatQueries.detail(7).queryKey)?.title).toBe('After')
})

test('a chat that may no longer be read is settled at once', async () => {
  fakeBackend(() => ({ status: 404, code: 'not_found' }))
  const leave = look()
  const settled = refetchChatUntilSettled(7, () => true)
  // One millisecond is enough: lost access counts as settled, so no 3-second wait follows.
  await vi.advanceTimersByTimeAsync(1)
  expect(await settled).toBe(true)
  leave()
})

test('a chat without a title is asked for one until it comes, and the lists learn it', async () => {
  let title: string | null = null
  const requests = fakeBackend(() => answered(title))
  // pollChatTitle does nothing for a chat whose detail is not cached, so the cache is filled
  // first.
  queryClient.setQueryData(chatQueries.detail(7).queryKey, storedChat({ title }))
  const list = chatKeys.list({ perPage: 5 })
  const meta = { lastPage: 1, perPage: 5, total: 1 }
  queryClient.setQueryData<ChatPage>(list, { data: [storedChat({ title })], meta })
  pollChatTitle(7)
  // The second call finds the chat already polled. A second loop would double the count below.
  pollChatTitle(7)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(requests).toHaveLength(2)
  title = 'Dizziness'
  await vi.advanceTimersByTimeAsync(60_000)
  // Readings at 5 and 10 seconds found no title. The one at 15 seconds does and ends the loop, so
  // the rest of the minute adds none.
  expect(requests).toHaveLength(3)
  expect(queryClient.getQueryData<ChatPage>(list)?.data[0]?.title).toBe('Dizziness')
})
