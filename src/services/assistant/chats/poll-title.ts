/*
 * Rereads a chat that has no title yet until one arrives, at most 12 times with 5 seconds before
 * each try, so for about a minute. The polled set keeps it to one loop per chat, and a title that
 * comes is passed on to the cached lists.
 */
import { queryClient } from '@/config/queries/query-client'
import { pause } from '@/utils/waiting'
import { chatHasTitle, findCachedChat, syncChatTitleToLists } from './cached-chats'
import { chatQueries } from './queries'

export const TITLE_POLL_INTERVAL_MS = 5_000
export const TITLE_POLL_ATTEMPTS = 12

const polledChats = new Set<number>()

/** The backend names a chat some time after its first answer. */
export function pollChatTitle(chatId: number) {
  const detail = chatQueries.detail(chatId)
  if (polledChats.has(chatId) || !queryClient.getQueryData(detail.queryKey) || chatHasTitle(chatId)) return
  polledChats.add(chatId)
  void waitForTitle(chatId).finally(() => polledChats.delete(chatId))
}

async function waitForTitle(chatId: number) {
  for (let attempt = 1; attempt <= TITLE_POLL_ATTEMPTS; attempt += 1) {
    await pause(TITLE_POLL_INTERVAL_MS)
    // Deleted, or left behind by a sign-out.
    if (!findCachedChat(chatId)) return
    // With staleTime 0 the cached copy does not count as an answer. A failed reading is swallowed
    // and just uses up one attempt.
    await queryClient.fetchQuery({ ...chatQueries.detail(chatId), staleTime: 0 }).catch(() => {})
    if (chatHasTitle(chatId)) {
      syncChatTitleToLists(chatId)
      return
    }
  }
}
