import { StrictMode } from 'react'
import { expect, test, vi } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useActiveStreamsStore } from '@/services/layout'
import { DONE, openStream, token } from './turn-fixture'
import { useChatStream } from './use-chat-stream'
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
