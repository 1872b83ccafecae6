/*
 * Checks that a change refused after a new sign-in is taken back only if the same user is signed
 * in again. User 2 makes the change in both cases, and then either user 2 or user 1 arrives.
 */
import { MutationObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { queryClient } from '@/config/queries/query-client'
import { awaitUser, markSignedIn, userArrived } from '@/services/auth'
import { shownChange } from './shown-change'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function signIn(userId: number) {
  awaitUser()
  markSignedIn()
  userArrived(userId)
}

test.each([
  { next: 'whoever made it', id: 2, times: 1 },
  { next: 'nobody else', id: 1, times: 0 },
])('a change that is refused late is taken back for $next', async ({ id, times }) => {
  signIn(2)
  const takeBack = vi.fn()
  const change = shownChange({
    send: () => new Promise<void>((_, reject) => setTimeout(reject, 1_000, new Error('Refused'))),
    chatIdOf: (chatId: number) => chatId,
    show: () => ({ takeBack }),
    failedText: 'chat.deleteFailed',
  })
  new MutationObserver(queryClient, change).mutate(7).catch(() => {})
  await vi.advanceTimersByTimeAsync(500)
  // The sign-in falls at 500 ms and the refusal at 1,000 ms, so the refusal meets the new session.
  signIn(id)
  await vi.advanceTimersByTimeAsync(1_000)
  expect(takeBack).toHaveBeenCalledTimes(times)
})
