import { z } from 'zod'

/** Values that many bodies and queries share. The client refuses whole records over these limits. */

export const id = z.int().positive()

export const name = z.string().trim().min(1, 'Enter a name.').max(255, 'Use up to 255 characters.')

/** Text up to a limit; empty or null is stored as null. */
export const optionalText = (most: number) =>
  z
    .string()
    .max(most, `Use up to ${most.toLocaleString('en')} characters.`)
    .nullish()
    .transform((text) => text || null)

export const emailAddress = z
  .email({ pattern: z.regexes.html5Email, error: 'Enter a valid email address.' })
  .trim()

export const day = z.iso.date('Enter a day.')

/** `today` comes from `world.clock.today(user.timezone)`. */
export const pastDay = (today: string) =>
  day.refine((text) => text <= today, { message: 'Choose a day that is not in the future.' })

/** Any ISO time, stored in UTC with milliseconds. */
export const time = z.iso
  .datetime({ offset: true, local: true, error: 'Enter a time.' })
  .transform((text) => new Date(text).toISOString())

/** Kept to the millisecond, as a database does. */
export const seconds = z.number().transform((sent) => Math.round(sent * 1_000) / 1_000)

/** In a query: a whole number, `1` or `true`, and several values joined by commas. */
export const idText = z.coerce.number().int().positive()
export const flagText = z
  .enum(['0', '1', 'true', 'false'])
  .transform((text) => text === '1' || text === 'true')
export const several = <Item extends z.ZodType>(item: Item) =>
  z.preprocess((text) => String(text).split(','), z.array(item))
