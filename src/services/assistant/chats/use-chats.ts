/*
 * Gives components the chat queries as hooks, with pending chats laid over the lists. The overlay
 * happens in `select`, so the cache keeps the pages as the backend sent them and only the
 * component sees the additions. A single chat is reread at an interval that its polling state
 * decides, and returning to the window rereads it only while nothing is streaming.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import type { QueryExtras } from '@/config/queries/domain-hooks'
import { useLastingQuery } from '@/config/queries/lasting-query'
import { useActiveStreamsStore } from '@/services/layout'
import { isAccessLostError } from '../stream/chat-errors'
import { findCachedChat } from './cached-chats'
import type { Chat, ChatListRequest } from './chat'
import { createChatPolling } from './chat-polling'
import { withPendingChats, withPendingChatsInPages } from './pending-chats'
import { chatQueries } from './queries'

/** A chat with its messages, read again while the backend works on it. */
export function useChat(chatId: number | null, { enabled = true, ...extras }: QueryExtras<Chat> = {}) {
  const [polling, setPolling] = useState(() => ({ chatId, intervalOf: createChatPolling() }))
  // The polling function belongs to one chat, so another chat gets a fresh one. Setting state
  // while rendering makes React render again at once, before effects could run with the old one.
  if (polling.chatId !== chatId) setPolling({ chatId, intervalOf: createChatPolling() })
  const isAnyStreaming = useActiveStreamsStore(({ activeStreams }) => activeStreams > 0)
  // Without a chat the key falls back to number 0, but `enabled` is then false, so nothing is
  // fetched for it.
  return useQuery({
    ...chatQueries.detail(chatId ?? 0),
    refetchInterval: ({ state }) =>
      polling.intervalOf({
        chat: state.data,
        isAnyStreaming,
        isAccessLost: state.status === 'error' && isAccessLostError(state.error),
      }),
    refetchOnWindowFocus: isAnyStreaming ? false : 'always',
    ...extras,
    enabled: chatId !== null && enabled,
  })
}

/** While a chat is being read, the lists may already tell whom it is about. */
export function useKnownChat(chatId: number | null) {
  const { data: chat } = useChat(chatId)
  return chat ?? (chatId === null ? undefined : findCachedChat(chatId))
}

export const useChatList = (request: ChatListRequest) =>
  useLastingQuery(chatQueries.list(request), {
    owner: request.filter?.patientId,
    select: (page) => withPendingChats(page, request),
  })

export const useInfiniteChatList = (request: Omit<ChatListRequest, 'page'>, extras?: { enabled?: boolean }) =>
  useInfiniteQuery({
    ...chatQueries.infiniteList(request),
    // Pending chats are compared with all loaded pages, not just the first, so one that stands
    // further down is not shown twice. Paging still counts the cached pages.
    select: (list) => withPendingChatsInPages(list, request.filter),
    ...extras,
  })

/** The patients who have chats, a few more of them with each further page. */
export const useChatPatientsInfiniteList = (request: { initialPerPage: number; perPage: number }) =>
  useInfiniteQuery(chatQueries.patients(request))
