import { z } from 'zod'
import { listOf, unread } from '@/config/backend/answers'
import { chatMessageSchema } from '../messages/chat-message'

export const CHAT_KIND = { general: 'general', patient: 'patient' } as const
export type ChatKind = (typeof CHAT_KIND)[keyof typeof CHAT_KIND]

/** Chats on one page of a section of the sidebar. */
export const CHAT_SECTION_PAGE_SIZE = 5
export const CHAT_PATIENTS_FIRST_PAGE_SIZE = 10

export const chatSchema = z.object({
  id: z.number(),
  /** `general` is a chat about the whole practice. */
  kind: z.enum(CHAT_KIND).catch(CHAT_KIND.patient),
  patientId: z.number().nullable(),
  patient: z.object({ id: z.number(), name: z.string() }).nullish(),
  title: z.string().nullable(),
  lastMessageAt: z.string().nullable(),
  updatedAt: z.string(),
  /** Only in a chat that is read alone. */
  messages: listOf(chatMessageSchema).optional(),
  /** The assistant still reads attached files, and will have more to say then. */
  filesReadFollowUpPending: z.boolean().nullish(),
  filesReadFollowUpReady: z.boolean().nullish(),
  turnInProgress: z.boolean().nullish(),
  ...unread({ projectId: z.number().nullable(), createdAt: z.string() }),
})
export type Chat = z.infer<typeof chatSchema>

/** A patient who has chats. */
export const chatPatientGroupSchema = z.object({
  id: z.number(),
  name: z.string(),
  chatCount: z.number(),
  lastMessageAt: z.string().nullish(),
})
export type ChatPatientGroup = z.infer<typeof chatPatientGroupSchema>

export interface ChatListFilter {
  kind?: ChatKind
  patientId?: number
}

export interface ChatListRequest {
  filter?: ChatListFilter
  page?: number
  perPage?: number
  sort?: string
}

/** Whom a chat is about. No address makes the chat of a patient out of one about the practice. */
export const patientOfChat = (chat: Pick<Chat, 'kind' | 'patientId'> | undefined, addressed: number | null) =>
  chat?.kind === CHAT_KIND.general ? null : (chat?.patientId ?? addressed)

export type NewChat = { kind: typeof CHAT_KIND.general } | { patientId: number; handoffMessageId?: number }
