import { queryClient } from '@/config/queries/query-client'
import { waitForLine } from '@/utils/waiting'
import { isAccessLostError } from '../stream/chat-errors'
import { refreshListsOfChat } from './cached-chats'
import { pollChatTitle } from './poll-title'
import { chatKeys } from './queries'

const FIRST_WAIT_MS = 3_000
const LONGEST_WAIT_MS = 30_000

/**
 * Reads a chat until what is on screen is what the backend stored. False when `isCurrent` ended it before; true
 * also when nobody looks at the chat any more, or nobody may.
 */
export async function refetchChatUntilSettled(chatId: number, isCurrent: () => boolean): Promise<boolean> {
  const queryKey = chatKeys.detail(chatId)
  for (let wait = FIRST_WAIT_MS; isCurrent(); wait = Math.min(wait * 2, LONGEST_WAIT_MS)) {
    await queryClient.invalidateQueries({ queryKey })
    if (isSettled(queryKey)) return isCurrent()
    await waitForLine(wait)
  }
  return false
}

function isSettled(queryKey: readonly unknown[]): boolean {
  const query = queryClient.getQueryCache().find({ queryKey })
  if (!query || query.getObserversCount() === 0 || query.state.status !== 'error') return true
  return isAccessLostError(query.state.error)
}

/** For a run that nobody watches any more; the backend goes on with it. */
export function refreshAfterAbandonedRun(chatId: number, refetchType: 'active' | 'none') {
  void queryClient.invalidateQueries({ queryKey: chatKeys.detail(chatId), refetchType })
  refreshListsOfChat(chatId)
  pollChatTitle(chatId)
}
