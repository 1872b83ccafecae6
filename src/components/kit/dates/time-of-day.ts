import { twoDigits } from '@/utils/times/duration-text'

type DayPeriod = 'am' | 'pm'

/** A time as a 12-hour clock shows it. */
export type ClockTime = { hour: number; minute: number; period: DayPeriod }

/** Reads "HH:mm"; what cannot be read counts as midnight. */
export function readTimeOfDay(value: string): ClockTime {
  const [hours = 0, minute = 0] = value.split(':').map((part) => Number(part) || 0)
  return { hour: hours % 12 || 12, minute, period: hours >= 12 ? 'pm' : 'am' }
}

export function toTimeOfDay({ hour, minute, period }: ClockTime): string {
  return `${twoDigits((hour % 12) + (period === 'pm' ? 12 : 0))}:${twoDigits(minute)}`
}
