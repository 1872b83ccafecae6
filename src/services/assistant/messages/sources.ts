import { z } from 'zod'
import { fileNameSchema, fittingItems, unread } from '@/config/backend/answers'
import { fileConnectorSchema } from '@/services/connectors/records'
import { fittingOrNull } from './lenient'

/** Where the statements of an answer come from. */

export const SOURCE_GROUP_KIND = {
  attachment: 'attachment',
  chart: 'chart',
  dataFile: 'data_file',
  session: 'session',
} as const

const webAddressSchema = z.url({ protocol: /^https?$/ })
const refSchema = fittingOrNull(z.string())

/** A part of the patient's record. */
export const recordSourceSchema = z.object({
  id: z.string(),
  /** One of `SOURCE_GROUP_KIND`, or a kind that is not known yet. */
  kind: z.string(),
  documentId: z
    .union([z.number(), z.string()])
    .nullable()
    .transform((id) => (id === '' ? null : id)),
  sessionId: z.number().nullable(),
  label: z.string(),
  date: z.string().nullable(),
  pageStart: z.number().nullable(),
  pageEnd: z.number().nullable(),
  sectionPath: z.string().nullish(),
  /** What stands in the brackets of the answer's markers. */
  ref: refSchema.optional(),
  passage: fittingOrNull(z.string()).optional(),
  fileId: fittingOrNull(z.string()).optional(),
})
export type RecordSource = z.infer<typeof recordSourceSchema>

export const webSourceSchema = z.object({
  url: webAddressSchema,
  domain: z.string(),
  title: z.string().nullable(),
  cited: z.boolean(),
  curated: z.boolean(),
  ref: refSchema.optional(),
  /** Where the answer cites the page, counted in code points. */
  positions: z.array(z.int().nonnegative()).optional().catch(undefined),
})
export type WebSource = z.infer<typeof webSourceSchema>

export const connectorFileSourceSchema = z.object({
  connector: fileConnectorSchema,
  name: fileNameSchema,
  url: webAddressSchema,
  ref: refSchema.optional(),
})
export type ConnectorFileSource = z.infer<typeof connectorFileSourceSchema>

export const messageSourcesSchema = z.object({
  sources: z.array(recordSourceSchema),
  /** What the assistant has read, but not cited. */
  consulted: fittingItems(recordSourceSchema).catch([]).optional(),
  /** The answer used nothing of the record. */
  none: z.boolean(),
  web: fittingItems(webSourceSchema).catch([]).default([]),
  connectorFiles: fittingItems(connectorFileSourceSchema).catch([]).optional(),
  /** How many sources were left out. */
  ...unread({ dropped: z.number() }),
})
export type MessageSources = z.infer<typeof messageSourcesSchema>
