import { parsePaginated, readRecord, type Page, type ReadOptions } from '@/config/backend/answers'
import { apiClient, deleteRecord, REPEATABLE } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { readChatKeys } from '../messages/chat-keys'
import type { MessageFeedback } from '../messages/chat-message'
import {
  chatPatientGroupSchema,
  chatSchema,
  type Chat,
  type ChatListRequest,
  type ChatPatientGroup,
  type NewChat,
} from './chat'

export async function listChats(
  { filter, perPage, sort, page }: ChatListRequest,
  options?: ReadOptions,
): Promise<Page<Chat>> {
  const params = { page, filter: filter && toSnakeCaseKeys(filter), per_page: perPage, sort }
  const { data } = await apiClient.get('chats', { ...options, params })
  return parsePaginated(chatSchema, data)
}

export async function listChatPatients(
  { page, perPage }: { page: number; perPage: number },
  options?: ReadOptions,
): Promise<Page<ChatPatientGroup>> {
  const { data } = await apiClient.get('chats/patients', {
    ...options,
    params: { page, per_page: perPage },
  })
  return parsePaginated(chatPatientGroupSchema, data)
}

/** A chat with its messages. */
export async function fetchChat(chatId: number, options?: ReadOptions): Promise<Chat> {
  const { data: body } = await apiClient.get<{ data: unknown }>(`chats/${chatId}`, {
    ...options,
    skipCamelKeys: true,
  })
  return chatSchema.parse(readChatKeys(body.data))
}

/** Nothing was said in it yet, so it is as good as new. */
export async function findEmptyChat(chat: NewChat) {
  const filter = 'patientId' in chat ? { patientId: chat.patientId } : chat
  const { data: chats } = await listChats({ filter })
  return chats.find(({ lastMessageAt }) => lastMessageAt === null) ?? null
}

export interface ChatRename {
  chatId: number
  title: string
}

export interface ChatFeedback extends MessageFeedback {
  chatId: number
  messageId: number
  comment: string | null
}

export interface ChatFileAddress {
  chatId: number
  fileId: string
}

export const chatApi = {
  create: (chat: NewChat): Promise<Chat> =>
    readRecord(chatSchema, apiClient.post('chats', toSnakeCaseKeys(chat))),
  rename: ({ chatId, title }: ChatRename): Promise<Chat> =>
    readRecord(chatSchema, apiClient.patch(`chats/${chatId}`, { title })),
  delete: (chatId: number) => deleteRecord(`chats/${chatId}`),
  sendFeedback: async ({ chatId, messageId, ...feedback }: ChatFeedback): Promise<void> => {
    await apiClient.post(`chats/${chatId}/messages/${messageId}/feedback`, feedback, REPEATABLE)
  },
  /** A file that the assistant wrote. */
  downloadFile: async ({ chatId, fileId }: ChatFileAddress, options?: ReadOptions): Promise<Blob> => {
    const path = `chats/${chatId}/files/${encodeURIComponent(fileId)}`
    const { data } = await apiClient.get<Blob>(path, { ...options, responseType: 'blob' })
    return data
  },
}
