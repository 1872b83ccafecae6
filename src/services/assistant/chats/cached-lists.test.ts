import { beforeEach, expect, test } from 'vitest'
import { queryClient } from '@/config/queries/query-client'
import { restoreChatCaches, setChatTitle, snapshotChatCaches } from './cached-chats'
import { insertChatIntoLists, removeChatFromLists, type ChatPage } from './cached-lists'
import type { Chat } from './chat'
import { storedChat } from './chat-fixture'
import {
  clearPendingChats,
  forgetListedChats,
  rememberPendingChat,
  withPendingChats,
  withPendingChatsInPages,
} from './pending-chats'
import { chatKeys } from './queries'

const general = (id: number) => storedChat({ id })
const ofPatient = (id: number, patientId: number) => storedChat({ id, kind: 'patient', patientId })
const page = (chats: Chat[], total = chats.length): ChatPage => ({
  data: chats,
  meta: { lastPage: 3, perPage: 5, total },
})
const idsOf = ({ data }: ChatPage) => data.map(({ id }) => id)

beforeEach(() => {
  queryClient.clear()
  clearPendingChats()
})

const GENERAL = chatKeys.list({ filter: { kind: 'general' }, perPage: 5 })
const OF_PATIENT_8 = chatKeys.infiniteList({ filter: { patientId: 8 } })

function showLists() {
  queryClient.setQueryData(GENERAL, page([general(1)]))
  const pages = [page([ofPatient(2, 8)], 3), page([ofPatient(3, 8)], 3), page([ofPatient(4, 8)], 3)]
  queryClient.setQueryData(OF_PATIENT_8, { pages, pageParams: [1, 2, 3] })
}

const shown = () => ({
  general: queryClient.getQueryData<ChatPage>(GENERAL),
  patient8: queryClient.getQueryData<{ pages: ChatPage[] }>(OF_PATIENT_8)?.pages,
})

test('a new chat stands first in its own lists, and every page counts it', () => {
  showLists()
  insertChatIntoLists(ofPatient(9, 8))
  insertChatIntoLists(ofPatient(9, 8))
  expect(shown().general).toEqual(page([general(1)]))
  expect(shown().patient8?.map(idsOf)).toEqual([[9, 2], [3], [4]])
  expect(shown().patient8?.map(({ meta }) => meta.total)).toEqual([4, 4, 4])
})

test('a deleted chat leaves every list, and comes back whole when that is refused', () => {
  showLists()
  queryClient.setQueryData(GENERAL, page([general(1)], 0))
  const before = shown()
  const snapshot = snapshotChatCaches(1)
  removeChatFromLists(1)
  expect(shown()).toEqual({ ...before, general: page([], 0) })
  restoreChatCaches(1, snapshot)
  expect(shown()).toEqual(before)
})

test('a new chat is shown until a list of the backend has held it, under its latest title', () => {
  const request = { filter: { kind: 'general' as const } }
  rememberPendingChat(general(11))
  rememberPendingChat(general(12))
  rememberPendingChat(ofPatient(13, 8))
  setChatTitle(11, 'New title')
  const listed = withPendingChats(page([general(1)]), request)
  expect(idsOf(listed)).toEqual([12, 11, 1])
  expect(listed.data[1]?.title).toBe('New title')
  expect(listed.meta.total).toBe(1)
  expect(idsOf(withPendingChats(page([general(1)]), { ...request, page: 2 }))).toEqual([1])

  const pages = [page([general(1)]), page([general(11)])]
  const inPages = withPendingChatsInPages({ pages, pageParams: [1, 2] }, request.filter)
  expect(inPages.pages.map(idsOf)).toEqual([[12, 1], [11]])

  forgetListedChats(page([general(11), general(12)]))
  expect(idsOf(withPendingChats(page([general(14)]), request))).toEqual([14])
})
