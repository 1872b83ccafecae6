import type { Page } from '@/config/backend/answers'
import type { Chat, ChatListFilter, ChatListRequest } from './chat'

type FilteredBy = Pick<Chat, 'kind' | 'patientId'>

export const chatMatchesFilter = (chat: FilteredBy, { kind, patientId }: ChatListFilter = {}) =>
  (patientId === undefined || patientId === chat.patientId) && (kind === undefined || kind === chat.kind)

export const isFirstPage = ({ page = 1 }: Pick<ChatListRequest, 'page'>) => page === 1

/** The pages of a list move while chats are added, so one chat may stand on two. */
export function uniqueChatsOfPages(pages: readonly Page<Chat>[]): Chat[] {
  const chats = new Map<number, Chat>()
  for (const chat of pages.flatMap(({ data }) => data)) if (!chats.has(chat.id)) chats.set(chat.id, chat)
  return [...chats.values()]
}
