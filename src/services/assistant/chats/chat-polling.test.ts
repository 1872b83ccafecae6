import { expect, test } from 'vitest'
import { createChatPolling, type PolledChat } from './chat-polling'

const MINUTE = 60_000
const quiet = { isAnyStreaming: false, isAccessLost: false }

test('a chat is read again while the backend works on it, for as long as somebody may wait', () => {
  let now = 0
  const intervalOf = createChatPolling(() => now)
  const at = (minutes: number, state: Partial<PolledChat>) => {
    now = minutes * MINUTE
    return intervalOf({ chat: {}, ...quiet, ...state })
  }
  const answering = { chat: { turnInProgress: true } }
  const reading = { chat: { filesReadFollowUpPending: true } }
  expect([
    at(0, {}),
    at(1, reading),
    at(2, reading),
    at(3, answering),
    at(17, answering),
    at(18, answering),
    at(19, { ...answering, isAnyStreaming: true }),
    at(20, answering),
    at(21, { ...answering, isAccessLost: true }),
  ]).toEqual([false, 3_000, 15_000, 3_000, 3_000, false, false, 3_000, false])
})
