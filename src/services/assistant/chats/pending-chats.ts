import type { InfiniteData } from '@tanstack/react-query'
import type { Page } from '@/config/backend/answers'
import { chatMatchesFilter, isFirstPage } from './chat-filter'
import type { Chat, ChatListFilter, ChatListRequest } from './chat'

/** Chats that were made here and that no list of the backend has held yet, the oldest first. */
const pendingChats = new Map<number, Chat>()

export const rememberPendingChat = (chat: Chat) => void pendingChats.set(chat.id, chat)
export const forgetPendingChat = (chatId: number) => void pendingChats.delete(chatId)
export const clearPendingChats = () => pendingChats.clear()

export function renamePendingChat(chatId: number, title: string | null) {
  const chat = pendingChats.get(chatId)
  if (chat) pendingChats.set(chatId, { ...chat, title })
}

/** From its first answer on, the backend decides where a chat stands and what it is called. */
export function forgetListedChats(page: Page<Chat>): Page<Chat> {
  for (const { id } of page.data) forgetPendingChat(id)
  return page
}

/** Puts the pending chats on top of the first page of their lists, the newest first. */
export function withPendingChats(page: Page<Chat>, { filter, page: number }: ChatListRequest): Page<Chat> {
  const missing = isFirstPage({ page: number }) ? pendingChatsBeside(page.data, filter) : []
  return missing.length > 0 ? { ...page, data: [...missing, ...page.data] } : page
}

export function withPendingChatsInPages<Pages extends InfiniteData<Page<Chat>>>(
  list: Pages,
  filter?: ChatListFilter,
): Pages {
  const [first, ...others] = list.pages
  if (!first) return list
  const missing = pendingChatsBeside(
    list.pages.flatMap(({ data }) => data),
    filter,
  )
  if (missing.length === 0) return list
  return { ...list, pages: [{ ...first, data: [...missing, ...first.data] }, ...others] }
}

function pendingChatsBeside(listed: readonly Chat[], filter: ChatListFilter | undefined): Chat[] {
  const isMissing = (chat: Chat) =>
    chatMatchesFilter(chat, filter) && !listed.some(({ id }) => id === chat.id)
  return [...pendingChats.values()].filter(isMissing).toReversed()
}
