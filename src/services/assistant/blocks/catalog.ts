import { z } from 'zod'
import { cellSchema } from '../messages/run-steps'

/** The visuals that an answer may hold. Their props keep the keys that the backend writes. */

/** Blocks of another catalog mean something else, even where their names are the same. */
export const GENERATIVE_UI_CATALOG_VERSION = '1'

const filledText = z.string().min(1)

const labelSchema = z.object({ key: filledText, label: z.string() }).meta({ id: 'Label' })
export type BlockLabel = z.infer<typeof labelSchema>

const rowSchema = z.record(z.string(), cellSchema.meta({ id: 'Cell' })).meta({ id: 'Row' })
export type BlockRow = z.infer<typeof rowSchema>

const atLeastOne = <Item extends z.ZodType>(item: Item) => z.array(item).min(1)

const blockOf = <Type extends string, Props extends z.ZodRawShape>(type: Type, props: Props) =>
  z.object({ type: z.literal(type), props: z.object(props) }).meta({ id: type })

export const blockSchema = z
  .discriminatedUnion('type', [
    blockOf('Chart', {
      kind: z.enum(['line', 'bar', 'area']),
      title: z.string(),
      x_key: filledText,
      series: atLeastOne(labelSchema),
      data: z.array(rowSchema),
    }),
    blockOf('Table', { title: z.string(), columns: atLeastOne(labelSchema), rows: z.array(rowSchema) }),
    blockOf('StatGroup', {
      stats: atLeastOne(
        z.object({
          label: z.string(),
          value: z.union([z.string(), z.number()]),
          delta: z.string().optional(),
          hint: z.string().optional(),
        }),
      ),
    }),
    blockOf('Timeline', {
      items: atLeastOne(
        z.object({
          date: z.string(),
          title: z.string(),
          detail: z.string().optional(),
          source_id: z.string().optional(),
        }),
      ),
    }),
    blockOf('Checklist', {
      title: z.string(),
      items: atLeastOne(z.object({ text: z.string(), checked: z.boolean() })),
    }),
    blockOf('Callout', {
      tone: z.enum(['info', 'warning', 'danger', 'success']),
      title: z.string(),
      body: z.string(),
    }),
    blockOf('FileCard', {
      file_id: filledText,
      name: z.string(),
      mime_type: z.string(),
      size: z.int().nonnegative(),
    }),
  ])
  .meta({ id: 'Block' })

export type Block = z.infer<typeof blockSchema>
export type BlockType = Block['type']
export type BlockProps<Type extends BlockType> = Extract<Block, { type: Type }>['props']
