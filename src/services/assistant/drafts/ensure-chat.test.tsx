import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { fakeBackend } from '@/config/testing/fake-backend'
import { inApp } from '@/config/testing/in-app'
import { storedChat } from '../chats/chat-fixture'
import { useEnsureChat } from './ensure-chat'

test('a chat is made once for all who ask, anew after a failure, and again for the next conversation', async () => {
  const requests = fakeBackend(() =>
    requests.length === 1
      ? { status: 500, code: 'server_error' }
      : { data: toSnakeCaseKeys(storedChat({ id: requests.length })) },
  )
  const onCreated = vi.fn()
  const chat = { chatId: null, payload: { kind: 'general' }, onCreated } as const
  const { result } = await renderHook(() => useEnsureChat(chat), inApp)
  const askTwice = () => Promise.all([result.current.ensureChat(), result.current.ensureChat()])

  expect(await askTwice()).toEqual([null, null])
  expect(await askTwice()).toEqual([2, 2])
  expect(onCreated).toHaveBeenCalledExactlyOnceWith(2)
  result.current.forgetCreation()
  expect(await askTwice()).toEqual([3, 3])
  expect(requests.map(({ on }) => on)).toEqual(['POST chats', 'POST chats', 'POST chats'])
})
