import { CHAT_POLL_INTERVAL_MS, FILES_READ_FAST_POLL_MS } from '@/services/patient-files/records'
import type { Chat } from './chat'

/** After so long nobody waits for an answer any more. */
export const TURN_POLL_CAP_MS = 15 * 60_000

export interface PolledChat {
  chat: Pick<Chat, 'turnInProgress' | 'filesReadFollowUpPending'> | undefined
  isAnyStreaming: boolean
  isAccessLost: boolean
}

/** When to read a chat again, from the moment on when it was opened. */
export function createChatPolling(now: () => number = Date.now) {
  const openedAt = now()
  let turnSeenAt: number | null = null
  return ({ chat, isAnyStreaming, isAccessLost }: PolledChat): number | false => {
    if (isAnyStreaming || !chat?.turnInProgress) turnSeenAt = null
    if (isAnyStreaming || isAccessLost) return false
    if (chat?.turnInProgress) {
      turnSeenAt ??= now()
      return now() - turnSeenAt < TURN_POLL_CAP_MS && CHAT_POLL_INTERVAL_MS.fast
    }
    if (!chat?.filesReadFollowUpPending) return false
    return now() - openedAt < FILES_READ_FAST_POLL_MS
      ? CHAT_POLL_INTERVAL_MS.fast
      : CHAT_POLL_INTERVAL_MS.slow
  }
}
