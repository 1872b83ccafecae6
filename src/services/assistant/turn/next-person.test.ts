import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { fakeBackend } from '@/config/testing/fake-backend'
import { storedChat } from '../chats/chat-fixture'
import { createChat } from '../chats/create-chat'
import { request, signIn, startEngine } from './turn-fixture'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const late = () => new Promise((resolve) => setTimeout(resolve, 1_000))

test.each([
  { next: 'the same person, who goes on', id: 2, sent: 1 },
  { next: 'somebody else, who says nothing of it', id: 1, sent: 0 },
])('a chat that is made late finds $next', async ({ id, sent }) => {
  signIn(2)
  fakeBackend(() => late().then(() => ({ data: toSnakeCaseKeys(storedChat({ id: 7 })) })))
  const send = vi.fn(() => Promise.resolve(new Response('')))
  void startEngine().start(request({ chatId: createChat({ kind: 'general' }), send }))
  signIn(id)
  await vi.advanceTimersByTimeAsync(2_000)
  expect(send).toHaveBeenCalledTimes(sent)
})

test.each([
  { next: 'the same person', id: 2, outcomes: [{ accepted: false, refusal: { code: null, message: null } }] },
  { next: 'nobody else', id: 1, outcomes: [] },
])('a message that fails late is given back to $next', async ({ id, outcomes }) => {
  signIn(2)
  const given: unknown[] = []
  void startEngine()
    .start(request({ send: () => late().then(() => Promise.reject(new TypeError('Failed to fetch'))) }))
    .then((outcome) => given.push(outcome))
  signIn(id)
  await vi.advanceTimersByTimeAsync(2_000)
  expect(given).toEqual(outcomes)
})
