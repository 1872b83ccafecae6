import type { Chat, ChatListFilter, ChatListRequest } from './chat'

type FilteredBy = Pick<Chat, 'kind' | 'patientId'>

export const chatMatchesFilter = (chat: FilteredBy, { kind, patientId }: ChatListFilter = {}) =>
  (patientId === undefined || patientId === chat.patientId) && (kind === undefined || kind === chat.kind)

export const isFirstPage = ({ page = 1 }: Pick<ChatListRequest, 'page'>) => page === 1
