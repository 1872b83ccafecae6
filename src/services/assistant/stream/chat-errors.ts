import { z } from 'zod'
import { statusOf } from '@/config/backend/api'
import { MESSAGE_MAX_LENGTH } from '../messages/chat-message'

export const CHAT_ERROR_CODE = {
  contextTooLong: 'context_too_long',
  messageTooLong: 'message_too_long',
  modelUnavailable: 'model_unavailable',
  payloadTooLarge: 'chat_payload_too_large',
  rateLimited: 'ai_service_rate_limited',
  requestInvalid: 'chat_request_invalid',
  runLimitReached: 'run_limit_reached',
  runTimeout: 'run_timeout',
  spendCapReached: 'spend_cap_reached',
  tooManyConcurrentChats: 'too_many_concurrent_chats',
  turnInProgress: 'chat_turn_in_progress',
  turnStopped: 'turn_stopped',
} as const

/** Why a turn failed; two nulls when nothing is known about it. */
export interface ChatError {
  code: string | null
  message: string | null
}

export const UNKNOWN_CHAT_ERROR: ChatError = { code: null, message: null }

const chatErrorBodySchema = z.object({
  error: z.object({
    code: z.string(),
    message: z.string().nullable(),
    fields: z.record(z.string(), z.unknown()).optional(),
  }),
})

/** Reads the backend's refusal of a message. */
export function parseChatError(body: unknown, sentText = ''): ChatError {
  const parsed = chatErrorBodySchema.safeParse(body)
  if (!parsed.success) return UNKNOWN_CHAT_ERROR
  const { code, message, fields } = parsed.data.error
  const isTooLong =
    code === 'validation_failed' &&
    fields !== undefined &&
    Object.hasOwn(fields, 'message') &&
    countCodePoints(sentText) > MESSAGE_MAX_LENGTH
  return { code: isTooLong ? CHAT_ERROR_CODE.messageTooLong : code, message }
}

/** The length of a message: a character outside the basic plane counts once. */
export function countCodePoints(text: string): number {
  let count = 0
  for (const _ of text) count += 1
  return count
}

const ACCESS_LOST = new Set([401, 403, 404])

/** The chat is gone, or may no longer be read. */
export const isAccessLostError = (error: unknown): boolean => ACCESS_LOST.has(statusOf(error) ?? 0)
