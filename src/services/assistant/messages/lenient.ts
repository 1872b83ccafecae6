import { z } from 'zod'

// What the assistant writes changes faster than the screens, so one unreadable part never hides the rest.

/** The entries that fit; the others are left out. */
export const fittingItems = <Item>(schema: z.ZodType<Item>) =>
  z.array(z.unknown()).transform((items) =>
    items.flatMap((item) => {
      const { success, data } = schema.safeParse(item)
      return success ? [data] : []
    }),
  )

/** The value when it fits, else null. */
export const fittingOrNull = <Value>(schema: z.ZodType<Value>) => schema.nullable().catch(null)

export const orNull = <Value>(schema: z.ZodType<Value>) => schema.nullable().default(null)
