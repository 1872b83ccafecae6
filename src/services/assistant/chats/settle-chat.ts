import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { waitForConnection } from '@/utils/waiting'
import { isAccessLostError } from '../stream/chat-errors'
import { refreshListsOfChat } from './cached-chats'
import { pollChatTitle } from './poll-title'
import { chatKeys, chatQueries } from './queries'

const FIRST_WAIT_MS = 3_000
const LONGEST_WAIT_MS = 30_000

/**
 * Reads a chat until its copy here is what the backend stored, whether or not a screen shows it. False when `isCurrent`
 * ended it before; true also when nobody may read the chat any more.
 */
export async function refetchChatUntilSettled(chatId: number, isCurrent: () => boolean): Promise<boolean> {
  const query = chatQueries.detail(chatId)
  for (let wait = FIRST_WAIT_MS; isCurrent(); wait = Math.min(wait * 2, LONGEST_WAIT_MS)) {
    // A reading that began before says nothing of what was stored since.
    await queryClient.cancelQueries({ queryKey: query.queryKey })
    const isSettled = await readNow(query).then(() => true, isAccessLostError)
    if (isSettled) return isCurrent()
    await waitForConnection(wait)
  }
  return false
}

/** For a run that nobody watches any more; the backend goes on with it. */
export function refreshAfterAbandonedRun(chatId: number, refetchType: 'active' | 'none') {
  void queryClient.invalidateQueries({ queryKey: chatKeys.detail(chatId), refetchType })
  refreshListsOfChat(chatId)
  pollChatTitle(chatId)
}
