/*
 * Builds the cache keys and fetch options through which chats, their lists, their patients and
 * their files are read. Both chat list queries hand each fetched page to forgetListedChats before
 * it is cached, so a pending chat is dropped as soon as the backend lists it. Code that seeds,
 * reads or invalidates an entry has to use the same key.
 */
import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query'
import type { Page } from '@/config/backend/answers'
import { createQueryKeys } from '@/config/queries/query-keys'
import { chatApi, fetchChat, listChatPatients, listChats, type ChatFileAddress } from './api'
import type { Chat, ChatListRequest } from './chat'
import { forgetListedChats } from './pending-chats'

interface ChatPatientsRequest {
  /** The first page may be longer than those that follow. */
  initialPerPage: number
  perPage: number
}

export const chatKeys = createQueryKeys('chats', {
  detail: (chatId: number) => [chatId],
  list: (request: ChatListRequest) => [request],
  infiniteList: (request: ChatListRequest) => [request],
  patients: (request: ChatPatientsRequest) => [request],
  file: ({ chatId, fileId }: ChatFileAddress) => [chatId, fileId],
})

export const chatQueries = {
  detail: (chatId: number) =>
    queryOptions<Chat>({
      queryKey: chatKeys.detail(chatId),
      queryFn: ({ signal }) => fetchChat(chatId, { signal }),
      meta: { address: `chats/${chatId}` },
    }),
  list: (request: ChatListRequest) =>
    queryOptions<Page<Chat>>({
      queryKey: chatKeys.list(request),
      queryFn: async ({ signal }) => forgetListedChats(await listChats(request, { signal })),
    }),
  infiniteList: (request: Omit<ChatListRequest, 'page'>) =>
    infiniteQueryOptions({
      queryKey: chatKeys.infiniteList(request),
      queryFn: async ({ pageParam, signal }) =>
        forgetListedChats(await listChats({ ...request, page: pageParam }, { signal })),
      initialPageParam: 1,
      // Pages count from 1, so the number of loaded pages is also the number of the last one. With
      // 2 loaded and a lastPage of 3, page 3 comes next; after that, undefined ends the list.
      getNextPageParam: ({ meta }, pages) => (pages.length < meta.lastPage ? pages.length + 1 : undefined),
    }),
  patients: ({ initialPerPage, perPage }: ChatPatientsRequest) =>
    infiniteQueryOptions({
      queryKey: chatKeys.patients({ initialPerPage, perPage }),
      queryFn: ({ pageParam, signal }) => listChatPatients(pageParam, { signal }),
      initialPageParam: { page: 1, perPage: initialPerPage },
      getNextPageParam: ({ meta }, _, last) => {
        // The page size changes after the first page, so the next number is worked out from the
        // patients covered so far. With 10 at first and 5 after, 10 are loaded and page 3 of size
        // 5 follows. Pages join without overlap when initialPerPage is a multiple of perPage.
        const loaded = last.page * last.perPage
        return loaded < meta.total ? { page: Math.floor(loaded / perPage) + 1, perPage } : undefined
      },
    }),
  file: (address: ChatFileAddress) =>
    queryOptions<Blob>({
      queryKey: chatKeys.file(address),
      queryFn: ({ signal }) => chatApi.downloadFile(address, { signal }),
    }),
}
