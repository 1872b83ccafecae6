import type { Page } from '@/config/backend/answers'
import type { Chat, ChatListFilter, ChatListRequest } from './chat'

type FilteredBy = Pick<Chat, 'kind' | 'patientId'>

export const chatMatchesFilter = (chat: FilteredBy, { kind, patientId }: ChatListFilter = {}) =>
  (patientId === undefined || patientId === chat.patientId) && (kind === undefined || kind === chat.kind)

export const isFirstPage = ({ page = 1 }: Pick<ChatListRequest, 'page'>) => page === 1

/** The pages of a list move while chats are added, so one chat, or one patient who has some, may stand on two. */
export function uniqueChatsOfPages<Listed extends { id: number }>(pages: readonly Page<Listed>[]): Listed[] {
  const listed = new Map<number, Listed>()
  for (const item of pages.flatMap(({ data }) => data)) if (!listed.has(item.id)) listed.set(item.id, item)
  return [...listed.values()]
}
