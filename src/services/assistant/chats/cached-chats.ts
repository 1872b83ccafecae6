import { queryClient } from '@/config/queries/query-client'
import type { ChatMessage, MessageFeedback } from '../messages/chat-message'
import {
  cachedInfiniteLists,
  cachedLists,
  changeCachedPages,
  refreshChatLists,
  refreshFilesOfChats,
  type ChatPage,
  type ChatPages,
} from './cached-lists'
import { patientOfChat, type Chat } from './chat'
import { renamePendingChat } from './pending-chats'
import { chatKeys } from './queries'

/** The copies of a chat: the one with its messages, and those in the lists. */

const cachedDetail = (chatId: number) => queryClient.getQueryData<Chat>(chatKeys.detail(chatId))

const changeDetail = (chatId: number, change: (chat: Chat) => Chat) =>
  void queryClient.setQueryData<Chat>(chatKeys.detail(chatId), (chat) => chat && change(chat))

export function findCachedChat(chatId: number): Chat | undefined {
  const lists = cachedLists().map(([, page]) => page)
  const infiniteLists = cachedInfiniteLists().flatMap(([, list]) => list?.pages)
  const listed = [...lists, ...infiniteLists].flatMap((page) => page?.data ?? [])
  return cachedDetail(chatId) ?? listed.find(({ id }) => id === chatId)
}

/** Whom the page at this address is about, as far as this page knows: links to a chat need not name its patient. */
export const patientAtChatAddress = ({ chatId, patientId }: { chatId?: number; patientId?: number }) =>
  patientOfChat(chatId === undefined ? undefined : findCachedChat(chatId), patientId ?? null)

export const refreshListsOfChat = (chatId: number) => refreshChatLists(findCachedChat(chatId))

export const cachedChatTitle = (chatId: number) => findCachedChat(chatId)?.title

export const chatHasTitle = (chatId: number) => Boolean(cachedDetail(chatId)?.title?.trim())

export const isTurnInProgress = (chatId: number) => cachedDetail(chatId)?.turnInProgress === true

/** As far as it is stored. */
export const newestMessage = (chatId: number, role: ChatMessage['role']) =>
  cachedDetail(chatId)?.messages?.findLast((message) => message.role === role)

/** False also for a chat that was not read. */
export const isEmptyChat = (chatId: number) => cachedDetail(chatId)?.messages?.length === 0

export function setChatTitle(chatId: number, title: string | null) {
  const renamed = (chat: Chat) => (chat.id === chatId ? { ...chat, title } : chat)
  changeCachedPages((page) => ({ ...page, data: page.data.map(renamed) }))
  renamePendingChat(chatId, title)
  changeDetail(chatId, renamed)
  refreshFilesOfChats()
}

/** The chat itself has learnt its title first. */
export const syncChatTitleToLists = (chatId: number) => setChatTitle(chatId, cachedChatTitle(chatId) ?? null)

export const getMessageFeedback = (chatId: number, messageId: number) =>
  cachedDetail(chatId)?.messages?.find(({ id }) => id === messageId)?.feedback

export function setMessageFeedback(
  chatId: number,
  messageId: number,
  feedback: MessageFeedback | null | undefined,
) {
  const rated = (message: ChatMessage) => (message.id === messageId ? { ...message, feedback } : message)
  changeDetail(chatId, (chat) => ({ ...chat, messages: chat.messages?.map(rated) }))
}

/**
 * Stops answers that would overwrite what is about to be shown. Gives back what asks for them again: a list that
 * was still loading for the first time would otherwise stay empty.
 */
export async function cancelChatQueries(chatId: number): Promise<() => void> {
  const keys = [chatKeys.detail(chatId), chatKeys.list.all, chatKeys.infiniteList.all]
  const stopped = keys.flatMap((queryKey) =>
    queryClient.getQueryCache().findAll({ queryKey, fetchStatus: 'fetching' }),
  )
  await Promise.all(keys.map((queryKey) => queryClient.cancelQueries({ queryKey })))
  return () => {
    for (const { queryKey } of stopped) void queryClient.invalidateQueries({ queryKey, exact: true })
  }
}

export interface ChatCacheSnapshot {
  detail: Chat | undefined
  lists: ReturnType<typeof cachedLists>
  infiniteLists: ReturnType<typeof cachedInfiniteLists>
}

export const snapshotChatCaches = (chatId: number): ChatCacheSnapshot => ({
  detail: cachedDetail(chatId),
  lists: cachedLists(),
  infiniteLists: cachedInfiniteLists(),
})

export function restoreChatCaches(chatId: number, { detail, lists, infiniteLists }: ChatCacheSnapshot) {
  for (const [key, page] of lists) queryClient.setQueryData<ChatPage>(key, page)
  for (const [key, list] of infiniteLists) queryClient.setQueryData<ChatPages>(key, list)
  queryClient.setQueryData<Chat>(chatKeys.detail(chatId), detail)
}
