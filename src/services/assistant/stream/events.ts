/*
 * Sets out what data each event of the chat stream must carry, and derives the type
 * ChatStreamEvent from the same table, so that a new entry extends both. Several shapes are those
 * of stored messages, and a change there reaches the stream as well. In suggested_actions, offers
 * that do not fit are dropped first, and the event fails if none is left.
 */
import { z } from 'zod'
import { fittingItems } from '@/config/backend/answers'
import { chatFileSchema, FINISH_REASON } from '../messages/chat-message'
import { fittingOrNull, orNull } from '../messages/lenient'
import { planSchema } from '../messages/plan'
import { inputPreviewSchema, NODE_KIND, NODE_STATUS, resultPreviewSchema } from '../messages/run-steps'
import { messageSourcesSchema } from '../messages/sources'
import { suggestedActionSchema } from '../messages/suggested-action'
import { uiBlockEntrySchema } from '../messages/ui-block'

/**
 * An event without a number counts as 0. Steps do not use this: their seq is required.
 */
const seqSchema = z.number().default(0)
/**
 * A negative amount fails the whole done event, and so does a missing one, except for
 * webSearchCount, which becomes 0.
 */
const amountSchema = z.number().nonnegative()

/**
 * An item of an unknown type fails the whole context event, because its list is a plain array.
 */
const contextItemSchema = z.object({
  type: z.enum(['file', 'patient', 'project', 'visit']),
  id: z.number(),
  available: z.boolean(),
  label: orNull(z.string()),
  source: z.enum(['attached', 'library']).default('attached'),
})

export const STEP_PHASE = { end: 'end', error: 'error', progress: 'progress', start: 'start' } as const
/**
 * Spread into each phase of a step. The nodeId ties the events of one step together, so it may not
 * be empty.
 */
const ofNode = { nodeId: z.string().min(1), seq: z.number(), displayText: z.string() }

/**
 * Only the start phase brings kind and name, so whoever handles a later phase has to find them
 * again by nodeId. The end phase refuses the status running, since a step that has ended cannot
 * still be under way.
 */
const stepSchema = z.discriminatedUnion('phase', [
  z.object({
    ...ofNode,
    phase: z.literal(STEP_PHASE.start),
    kind: z.enum(NODE_KIND),
    name: z.string(),
    purpose: orNull(z.string()),
    inputPreview: fittingOrNull(inputPreviewSchema),
    todoIndex: orNull(z.number()),
  }),
  z.object({
    ...ofNode,
    phase: z.literal(STEP_PHASE.progress),
    counts: orNull(z.record(z.string(), z.unknown())),
  }),
  z.object({
    ...ofNode,
    phase: z.literal(STEP_PHASE.end),
    status: z.enum(NODE_STATUS).exclude(['running']),
    summary: orNull(z.string()),
    resultPreview: fittingOrNull(resultPreviewSchema),
    durationMs: orNull(z.number()),
  }),
  z.object({ ...ofNode, phase: z.literal(STEP_PHASE.error), code: orNull(z.string()) }),
])
export type StepEvent = z.infer<typeof stepSchema>

const usageSchema = z.object({
  inputTokens: amountSchema,
  cachedInputTokens: amountSchema,
  outputTokens: amountSchema,
  costUsd: amountSchema,
  webSearchCount: amountSchema.default(0),
})

/** What each event brings, by the name that it has in the stream. Only tokens come without one. */
export const STREAM_EVENTS = {
  token: z.object({ token: z.string(), seq: seqSchema }),
  context: z.object({ items: z.array(contextItemSchema) }),
  done: z.object({
    usage: usageSchema,
    finishReason: z.enum(FINISH_REASON),
    elapsedMs: orNull(z.number()),
    stepsCount: orNull(z.number()),
  }),
  /** `keptText` is the part of the answer that stays. */
  error: z.object({ code: z.string().min(1), keptText: z.string() }),
  files: z.object({ files: z.array(chatFileSchema) }),
  memory: z.object({ content: z.string(), scope: z.enum(['patient', 'clinician']), seq: seqSchema }),
  plan: planSchema,
  sources: messageSourcesSchema,
  step: stepSchema,
  suggested_actions: z.object({
    actions: fittingItems(suggestedActionSchema).refine((actions) => actions.length > 0),
    seq: seqSchema,
  }),
  title: z.object({ title: z.string().trim().min(1), seq: seqSchema }),
  ui: uiBlockEntrySchema,
}

type Schemas = typeof STREAM_EVENTS
export type StreamEventType = keyof Schemas

/**
 * Builds one pair of type and data for each name and joins them into a union, so that checking
 * type narrows data. For token this gives data of { token: string; seq: number }: z.output is the
 * type after defaults, hence seq is not optional.
 */
export type ChatStreamEvent = {
  [Type in StreamEventType]: { type: Type; data: z.output<Schemas[Type]> }
}[StreamEventType]
