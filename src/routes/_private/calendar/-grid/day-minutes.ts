import { format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'
import type { CalendarSlot } from '@/components/schedule/slot'
import { SESSION_DURATION_PRESETS, toSessionDurationPreset } from '@/services/visits/records'
import { twoDigits } from '@/utils/times/duration-text'

/**
 * Everything in a day column stands where the clock on the wall says, in minutes since midnight. Minutes that have
 * passed since midnight would be an hour off on the two days of the year when the clock changes.
 */

export const HOURS_PER_DAY = 24
export const MINUTES_PER_DAY = 1440
const SLOT_MINUTES = 15
/** What is shorter has room for one line of text. */
export const COMPACT_BLOCK_MINUTES = 45

export const minuteOf = (time: Date | string) => {
  const date = new Date(time)
  return date.getHours() * 60 + date.getMinutes()
}

export const toPercent = (minutes: number) => (minutes / MINUTES_PER_DAY) * 100

/** 545 is 09:05. */
export const minutesToTime = (minutes: number) =>
  `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`

export function timeToMinutes(time: string) {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 60 + minutes
}

// The clock never changes on this day, so every minute of it exists once.
const write = (minutes: number, pattern: string) =>
  format(new Date(2001, 0, 1, 0, minutes), pattern, { locale: DATE_LOCALE })

export const formatMinute = (minutes: number) => write(minutes, 'h:mm a')

/** "9:00 - 9:30 AM", "11:30 AM - 12:30 PM". */
export function formatSlotRange(startMinutes: number, duration: number) {
  const endMinutes = startMinutes + duration
  const isOneHalfOfDay = write(startMinutes, 'a') === write(endMinutes, 'a')
  return `${write(startMinutes, isOneHalfOfDay ? 'h:mm' : 'h:mm a')} - ${formatMinute(endMinutes)}`
}

/** The quarter of an hour nearest to this part of the column's height. */
export function snapToSlot(fraction: number) {
  const minute = Math.round((fraction * MINUTES_PER_DAY) / SLOT_MINUTES) * SLOT_MINUTES
  return Math.min(Math.max(minute, 0), MINUTES_PER_DAY - SLOT_MINUTES)
}

/** The longest session that fits between two minutes, or the usual length where none does. */
export function slotDurationBetween(startMinutes: number, endMinutes: number): CalendarSlot['duration'] {
  const available = Math.min(endMinutes, MINUTES_PER_DAY) - startMinutes
  return toSessionDurationPreset(SESSION_DURATION_PRESETS.findLast((preset) => preset <= available) ?? null)
}
