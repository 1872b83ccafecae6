import { z } from 'zod'
import { day, time } from '../../core/server/values.ts'

/** The ends of a period come as days or as times; both ends are included. */
export const dayOrTime = z.union([day, time])

export type Period = { start_date?: string; end_date?: string }

/** Whether a time lies in a period whose days are those of a time zone. */
export function within({ start_date, end_date }: Period, timezone: string | null): (time: string) => boolean {
  const start = start_date === undefined ? -Infinity : startOf(start_date, timezone)
  const end = end_date === undefined ? Infinity : endOf(end_date, timezone)
  return (text) => {
    const ms = Date.parse(text)
    return ms >= start && ms <= end
  }
}

const DAY_MS = 86_400_000
const isDay = (text: string) => text.length === 10

function startOf(text: string, timezone: string | null): number {
  return isDay(text) ? midnight(Date.parse(text), timezone) : Date.parse(text)
}

function endOf(text: string, timezone: string | null): number {
  return isDay(text) ? midnight(Date.parse(text) + DAY_MS, timezone) - 1 : Date.parse(text)
}

/** When the day that begins at `utc` in UTC begins in the time zone. */
function midnight(utc: number, timezone: string | null): number {
  const clock = new Intl.DateTimeFormat('en-CA', {
    timeZone: timezone ?? undefined,
    dateStyle: 'short',
    timeStyle: 'medium',
    hourCycle: 'h23',
  })
  const offsetAt = (ms: number) => Date.parse(`${clock.format(ms).replace(', ', 'T')}Z`) - ms
  // The offset may change between the two midnights.
  return utc - offsetAt(utc - offsetAt(utc))
}
