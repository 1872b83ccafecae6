import type { StoredChat } from '../stored.ts'

/** The answers that are being written, with what ends them. */
const running = new WeakMap<StoredChat, AbortController>()

export function beginTurn(chat: StoredChat): AbortSignal {
  const ending = new AbortController()
  running.set(chat, ending)
  chat.is_answering = true
  return ending.signal
}

export const stopTurn = (chat: StoredChat): void => running.get(chat)?.abort()

export function endTurn(chat: StoredChat): void {
  running.delete(chat)
  chat.is_answering = false
}
