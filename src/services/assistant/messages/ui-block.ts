import { z } from 'zod'

/** A chart, table or the like inside an answer. Its props keep the keys that the backend writes. */
export const uiBlockSchema = z.object({
  type: z.string().min(1),
  props: z.record(z.string(), z.unknown()),
})

export const uiBlockEntrySchema = z.object({
  id: z.string().min(1),
  block: uiBlockSchema,
  catalogVersion: z.string().min(1),
})
export type UiBlockEntry = z.infer<typeof uiBlockEntrySchema>
