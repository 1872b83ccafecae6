import type { z } from 'zod'
import type { EventFrame } from '@/config/backend/event-frames'
import { camelizeKeysExcept, toCamelCaseKeys } from '@/config/backend/key-case'
import { STREAM_EVENT, STREAM_EVENT_SCHEMAS, type ChatStreamEvent, type StreamEventType } from './events'

/** An event that does not fit its record. `event` is null for a token. */
export interface InvalidStreamEvent {
  type: 'invalid'
  event: string | null
  issues: string[]
}

const asSent = (payload: unknown) => payload

/** Keys that are one word need no conversion, and the props of a block must not have any. */
const KEY_CONVERSIONS: Record<StreamEventType, (payload: unknown) => unknown> = {
  token: toCamelCaseKeys,
  context: asSent,
  done: toCamelCaseKeys,
  error: toCamelCaseKeys,
  files: toCamelCaseKeys,
  memory: asSent,
  plan: asSent,
  sources: toCamelCaseKeys,
  step: (payload) => camelizeKeysExcept(payload, ['input_preview', 'result_preview']),
  suggested_actions: toCamelCaseKeys,
  title: asSent,
  ui: asSent,
}

/** An event without a name is a token. */
const typeOf = (event: string | null): StreamEventType | undefined =>
  event === null ? 'token' : Object.values(STREAM_EVENT).find((name) => name === event)

/** Null for an event that these screens do not know. */
export function parseChatStreamEvent({
  event,
  data,
}: EventFrame): ChatStreamEvent | InvalidStreamEvent | null {
  const type = typeOf(event)
  if (!type) return null
  const payload = KEY_CONVERSIONS[type](parseJson(data))
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the type and its schema belong together
  return validateStreamEvent(type, event, STREAM_EVENT_SCHEMAS[type], payload) as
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

export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
