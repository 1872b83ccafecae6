import { z } from 'zod'

// What the assistant writes changes faster than the screens, so one unreadable part never hides the rest.

/** The value when it fits, else null. */
export const fittingOrNull = <Value>(schema: z.ZodType<Value>) => schema.nullable().catch(null)

export const orNull = <Value>(schema: z.ZodType<Value>) => schema.nullable().default(null)
