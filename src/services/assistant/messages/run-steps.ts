/*
 * Schemas for the record of a run: a timeline of nodes and narrations, told apart by their type,
 * with totals beside it. Previews are read leniently and become null when they do not fit. Other
 * misfits in a node, such as an unknown status, fail the entry and with it the whole timeline. A
 * field in orNull may be missing or null, but a value of the wrong type still fails.
 */
import { z } from 'zod'
import { fileNameSchema } from '@/config/backend/answers'
import { fittingOrNull, orNull } from './lenient'

/** What the assistant did on the way to an answer. Keys inside previews stay as the backend writes them. */

export const NODE_KIND = { skill: 'skill', tool: 'tool' } as const
export const NODE_STATUS = { error: 'error', ok: 'ok', running: 'running' } as const

/** Updates of a memory. */
export const REMEMBER_TOOL = 'remember'
/** The tool whose steps carry the generated blocks. */
export const RENDER_UI_TOOL = 'render_ui'

/**
 * A preview of a type that is not listed here does not fail its node: fittingOrNull turns it into
 * null there.
 */
export const inputPreviewSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('query'), text: z.string() }),
  z.object({ type: z.literal('code'), language: orNull(z.string()), text: z.string() }),
  z.object({
    type: z.literal('fields'),
    items: z.array(z.object({ label: z.string(), value: z.string() })),
  }),
  z.object({ type: z.literal('text'), text: z.string() }),
])
export type InputPreview = z.infer<typeof inputPreviewSchema>

/**
 * Plain values only: one nested object or list in a cell fails the whole preview, not just that
 * cell.
 */
export const cellSchema = z.union([z.string(), z.number(), z.boolean(), z.null()])
export type Cell = z.infer<typeof cellSchema>

/**
 * A row is either a list of cells or a record by key, and a column either a string or a key with
 * its label, so readers must handle both forms of each. The key mime_type keeps its underscore
 * because keys inside previews are not converted. Under the name mimeType the value would be lost
 * without an error, since the field is optional.
 */
export const resultPreviewSchema = z.discriminatedUnion('type', [
  z.object({ type: z.literal('text'), text: z.string() }),
  z.object({
    type: z.literal('rows'),
    columns: z.array(z.union([z.string(), z.object({ key: z.string(), label: z.string() })])),
    rows: z.array(z.union([z.array(cellSchema), z.record(z.string(), cellSchema)])),
  }),
  z.object({
    type: z.literal('items'),
    items: z.array(z.object({ label: z.string(), detail: orNull(z.string()) })),
  }),
  z.object({ type: z.literal('stdout'), text: z.string() }),
  z.object({
    type: z.literal('files'),
    files: z.array(
      z.object({
        id: z.string().optional(),
        name: fileNameSchema,
        mime_type: z.string().optional(),
        size: z.number().optional(),
      }),
    ),
  }),
])
export type ResultPreview = z.infer<typeof resultPreviewSchema>

export const timelineNodeSchema = z.object({
  type: z.literal('node'),
  nodeId: z.string(),
  kind: z.enum(NODE_KIND),
  name: z.string(),
  displayText: z.string(),
  purpose: orNull(z.string()),
  inputPreview: fittingOrNull(inputPreviewSchema),
  resultPreview: fittingOrNull(resultPreviewSchema),
  summary: orNull(z.string()),
  status: z.enum(NODE_STATUS),
  durationMs: orNull(z.number()),
  startSeq: orNull(z.number()),
  endSeq: orNull(z.number()),
  /** Milliseconds since the epoch. */
  startedAt: orNull(z.number()),
})
export type TimelineNode = z.infer<typeof timelineNodeSchema>

/** What the assistant says between its steps, and the answer while it is being written. */
export const timelineNarrationSchema = z.object({
  type: z.literal('narration'),
  seq: z.number(),
  text: z.string(),
  isOpen: z.boolean().default(false),
})
export type TimelineNarration = z.infer<typeof timelineNarrationSchema>

/**
 * An entry of an unknown type fails here, and z.array does not skip it, so in a stored message the
 * steps as a whole become null.
 */
const runEntrySchema = z.discriminatedUnion('type', [timelineNodeSchema, timelineNarrationSchema])
export type RunEntry = z.infer<typeof runEntrySchema>

export const runStepsSchema = z.object({
  timeline: z.array(runEntrySchema),
  elapsedMs: orNull(z.number()),
  stepsCount: orNull(z.number()),
})
export type RunSteps = z.infer<typeof runStepsSchema>
