import { z } from 'zod'

// What the answers of every domain share: the record stands under `data`, a list may come in pages.

export interface ReadOptions {
  signal?: AbortSignal
}

/** The record that an answer of the backend client brings; throws when it does not fit. */
export async function readRecord<Schema extends z.ZodType>(
  schema: Schema,
  answer: Promise<{ data: { data: unknown } }>,
): Promise<z.output<Schema>> {
  const { data: body } = await answer
  return schema.parse(body.data)
}

/** A user as named inside other records. */
export const userRefSchema = z.object({ id: z.number(), name: z.string() })

export const pageMetaSchema = z.object({
  currentPage: z.number().optional(),
  lastPage: z.number(),
  perPage: z.number(),
  total: z.number(),
})

export interface Page<Item> {
  data: Item[]
  meta: z.infer<typeof pageMetaSchema>
}

/** Reads one page of a list; throws when its items or its page counts do not fit. */
export const parsePaginated = <Item>(itemSchema: z.ZodType<Item>, body: unknown): Page<Item> =>
  z.object({ data: z.array(itemSchema), meta: pageMetaSchema }).parse(body)
