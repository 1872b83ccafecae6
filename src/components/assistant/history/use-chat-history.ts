import { uniqueItemsOfPages } from '@/config/backend/answers'
import {
  CHAT_KIND,
  CHAT_PATIENTS_FIRST_PAGE_SIZE,
  CHAT_SECTION_PAGE_SIZE,
  useChatPatientsInfiniteList,
  useInfiniteChatList,
} from '@/services/assistant'
import { withPinnedChat } from './pinned-chat'
import { useChatOfPage, useChatPageSearch } from './use-chat-page-search'

const GENERAL_CHATS_LIST_PARAMS = { filter: { kind: CHAT_KIND.general }, perPage: CHAT_SECTION_PAGE_SIZE }
const CHAT_PATIENTS_LIST_PARAMS = {
  initialPerPage: CHAT_PATIENTS_FIRST_PAGE_SIZE,
  perPage: CHAT_SECTION_PAGE_SIZE,
}

/** The two lists of the history, and the chat that is open beside them. */
export function useChatHistory() {
  const { chatId, patientId } = useChatPageSearch()
  const generalQuery = useInfiniteChatList(GENERAL_CHATS_LIST_PARAMS)
  const patientsQuery = useChatPatientsInfiniteList(CHAT_PATIENTS_LIST_PARAMS)
  const { data: openChat, isError } = useChatOfPage(chatId)

  const listed = uniqueItemsOfPages(generalQuery.data?.pages)
  const activeChat = openChat?.id === chatId ? openChat : listed.find(({ id }) => id === chatId)
  return {
    chatId,
    patientId,
    activeChat,
    isMissing: isError && !activeChat,
    generalQuery,
    patientsQuery,
    generalChats: withPinnedChat(listed, activeChat?.kind === CHAT_KIND.general ? activeChat : undefined),
    patients: uniqueItemsOfPages(patientsQuery.data?.pages),
    hasChats: sectionTotal(generalQuery.data?.pages) + sectionTotal(patientsQuery.data?.pages) > 0,
  }
}

const sectionTotal = (pages: readonly { meta: { total: number } }[] = []) => pages.at(-1)?.meta.total ?? 0
