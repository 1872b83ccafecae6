import type { z } from 'zod'
import type { EventFrame } from '@/config/backend/event-frames'
import { parseJson } from '@/utils/storage/parse-json'
import { readChatKeys } from '../messages/chat-keys'
import { STREAM_EVENTS, type ChatStreamEvent, type StreamEventType } from './events'

/** An event that does not fit its record. `event` is null for a token. */
export interface InvalidStreamEvent {
  type: 'invalid'
  event: string | null
  issues: string[]
}

const isKnown = (type: string): type is StreamEventType => Object.hasOwn(STREAM_EVENTS, type)

/** Null for an event that these screens do not know. */
export function parseChatStreamEvent({
  event,
  data,
}: EventFrame): ChatStreamEvent | InvalidStreamEvent | null {
  const type = event ?? 'token'
  if (event === 'token' || !isKnown(type)) return null
  const payload = readChatKeys(parseJson(data))
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the type and its schema belong together
  return validateStreamEvent(type, event, STREAM_EVENTS[type], payload) as
    | ChatStreamEvent
    | InvalidStreamEvent
}

export function validateStreamEvent<Type extends string, Schema extends z.ZodType>(
  type: Type,
  event: string | null,
  schema: Schema,
  payload: unknown,
): { type: Type; data: z.output<Schema> } | InvalidStreamEvent {
  const { success, data, error } = schema.safeParse(payload)
  if (success) return { type, data }
  const issues = error.issues.map(({ path, code }) => `${path.join('.') || '(root)'}: ${code}`)
  return { type: 'invalid', event, issues }
}
