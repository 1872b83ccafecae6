import { z } from 'zod'
import { withoutTurningSigns } from '@/utils/files/file-name'
import { env } from '../environment/env'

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

/** Who wrote, changed or recorded something. That stays readable also when nothing is known of them any more. */
export const authorSchema = userRefSchema.nullish().catch(null)

/** Of a file that may come from anybody. */
export const fileNameSchema = z.string().transform(withoutTurningSigns)

/** A time that screens calculate with: one that is none would end the whole page. */
export const timeSchema = z.string().refine((time) => !Number.isNaN(Date.parse(time)))

/** What no screen reads. It stays in the type, but may be missing, or be something else by now. */
export function unread<Shape extends Record<string, z.ZodType>>(shape: Shape) {
  const fields = Object.entries(shape).map(([name, field]) => [name, field.optional().catch(undefined)])
  // oxlint-disable-next-line typescript/no-unsafe-type-assertion -- the same fields
  return Object.fromEntries(fields) as { [Name in keyof Shape]: z.ZodCatch<z.ZodOptional<Shape[Name]>> }
}

/** For what a form asks for: records may be older than its rules, and are read as they are. */
export const asStored = (field: z.ZodType<string | null>) =>
  z.catch(field, ({ value }) => (typeof value === 'string' ? value : ''))

/** The entries that fit; the others are left out. */
export const fittingItems = <Item>(schema: z.ZodType<Item>) =>
  z.array(z.unknown()).transform((items) => items.flatMap((item) => fitting(schema.safeParse(item))))

const fitting = <Item>(read: z.ZodSafeParseResult<Item>) => (read.success ? [read.data] : [])

/**
 * For the lists of the backend: one odd record costs only itself. But where none fits, an empty list would lie: these
 * are other records than the screens know.
 */
export const listOf = <Item>(schema: z.ZodType<Item>) =>
  z.array(z.unknown()).transform((items, context): Item[] => {
    const read = items.map((item) => schema.safeParse(item))
    const listed = read.flatMap(fitting)
    const { error } = read.find(({ success }) => !success) ?? {}
    if (error && listed.length === 0) context.addIssue(z.prettifyError(error))
    else if (error && env.APP_ENV !== 'production') console.error('[list]', error.issues)
    return listed
  })

export const pageMetaSchema = z.object({
  currentPage: z.number().optional(),
  lastPage: z.number(),
  perPage: z.number(),
  total: z.number(),
})

export interface Listed<Item> {
  data: Item[]
  /** How many records are left out because they do not fit. The list says so. */
  unreadableCount?: number
}

export interface Page<Item, Meta = z.infer<typeof pageMetaSchema>> extends Listed<Item> {
  meta: Meta
}

/** The pages of a list move while records are added, so one record may stand on two. */
export function uniqueItemsOfPages<Item extends { id: number }>(pages: readonly Listed<Item>[] = []): Item[] {
  const listed = new Map<number, Item>()
  for (const item of pages.flatMap(({ data }) => data)) if (!listed.has(item.id)) listed.set(item.id, item)
  return [...listed.values()]
}

/** Reads a list that comes whole, or the records of a page. */
export function parseList<Item>(itemSchema: z.ZodType<Item>, body: unknown): Listed<Item> {
  const sent = z.object({ data: z.array(z.unknown()) }).parse(body).data
  const data = listOf(itemSchema).parse(sent)
  return data.length < sent.length ? { data, unreadableCount: sent.length - data.length } : { data }
}

/** Reads one page of a list; throws when its page counts do not fit. */
export const parsePaginated = <Item>(itemSchema: z.ZodType<Item>, body: unknown): Page<Item> => ({
  ...parseList(itemSchema, body),
  ...z.object({ meta: pageMetaSchema }).parse(body),
})
