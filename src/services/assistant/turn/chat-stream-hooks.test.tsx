import { StrictMode } from 'react'
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { fakeBackend } from '@/config/testing/fake-backend'
import { useActiveStreamsStore } from '@/services/layout'
import type { Chat } from '../chats/chat'
import { storedChat, storedMessage } from '../chats/chat-fixture'
import { DONE, openStream, token } from './turn-fixture'
import { useChatStream } from './use-chat-stream'
import { useOngoingTurn } from './use-ongoing-turn'
import { useFilesReadFollowUp } from './use-files-read-follow-up'

const activeStreams = () => useActiveStreamsStore.getState().activeStreams

test('a screen counts its running answer, and leaves it when it goes', async () => {
  let stream: ReturnType<typeof openStream> | undefined
  let sent: unknown
  vi.spyOn(globalThis, 'fetch').mockImplementation((_, { signal, body } = {}) => {
    sent = typeof body === 'string' && JSON.parse(body)
    stream = openStream(signal ?? new AbortController().signal)
    return Promise.resolve(stream.answer)
  })
  const { result, unmount } = await renderHook(useChatStream, { wrapper: StrictMode })
  void result.current.actions.sendMessage({ chatId: 7, message: 'How is she?', depth: 'deep' })
  await vi.waitFor(() => expect(stream).toBeDefined())
  stream?.send(token('Well.', 1))
  await vi.waitFor(() =>
    expect(result.current.pendingTurn).toMatchObject({ answer: { content: 'Well.' }, isDeep: true }),
  )
  expect(activeStreams()).toBe(1)
  expect(sent).toEqual({
    locale: 'en',
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    message: 'How is she?',
    depth: 'deep',
    evidence: false,
  })
  await unmount()
  await vi.waitFor(() => expect(activeStreams()).toBe(0))
  stream?.send(DONE)
})

test('the follow-up after reading files waits for every other answer, and runs once', async () => {
  const runFollowUp = vi.fn()
  const { begin, end } = useActiveStreamsStore.getState()
  begin()
  const chat = { chatId: 7, isReady: true, runFollowUp }
  const { rerender, act } = await renderHook((given?: typeof chat) => useFilesReadFollowUp(given ?? chat))
  expect(runFollowUp).not.toHaveBeenCalled()
  await act(end)
  await rerender({ ...chat })
  expect(runFollowUp).toHaveBeenCalledExactlyOnceWith(7)
  await rerender({ ...chat, isReady: false })
  await rerender(chat)
  expect(runFollowUp).toHaveBeenCalledTimes(2)
})

test('a window that only watches stops the answer it shows, and not the next one', async () => {
  const asked = (...ids: number[]) =>
    storedChat({ turnInProgress: true, messages: ids.map((id) => storedMessage({ id, role: 'user' })) })
  let stored = asked(1)
  const sent = fakeBackend(({ on }) => (on === 'GET chats/7' ? { data: stored } : {}))
  const live = { isStopping: false, isStreaming: false, pendingTurn: null, stop: vi.fn() }
  const { result, rerender } = await renderHook((chat?: Chat) =>
    useOngoingTurn({ chat: chat ?? stored, live }),
  )
  stored = asked(1, 2)
  result.current.stop()
  await vi.waitFor(() => expect(sent).toHaveLength(1))
  await rerender(stored)
  expect(result.current).toMatchObject({ isStopping: false, isStreaming: true })
  result.current.stop()
  await vi.waitFor(() => expect(sent.map(({ on }) => on)).toContain('POST chats/7/messages/stop'))
})
