/*
 * Words the agenda's times: clock times go through a formatter bound to the app's locale, waiting
 * times are built from whole minutes. The label that names the next session reuses the relative
 * wording.
 */
import { differenceInMinutes, format } from 'date-fns'
import { DATE_LOCALE } from '@/i18n'
import type { AgendaSession } from './agenda-sessions'

const CLOCK = 'h:mm'
const CLOCK_WITH_HALF = 'h:mm a'

const write = (time: Date, pattern: string) => format(time, pattern, { locale: DATE_LOCALE })

export const formatRowTime = (time: Date) => write(time, CLOCK_WITH_HALF)

/** "9:00 – 9:45 AM": morning or afternoon is said once when both times share it. */
export function formatTimeRange(start: Date, end: Date) {
  const isSameHalf = write(start, 'a') === write(end, 'a')
  return `${write(start, isSameHalf ? CLOCK : CLOCK_WITH_HALF)} – ${write(end, CLOCK_WITH_HALF)}`
}

/**
 * 135 minutes are 2 hours with 15 left, so "in 2h 15m"; 60 leave no rest, so "in 1h".
 */
export function formatStartsIn(minutes: number) {
  if (minutes < 60) return `in ${minutes}m`
  const rest = minutes % 60
  return `in ${Math.floor(minutes / 60)}h${rest ? ` ${rest}m` : ''}`
}

/**
 * Seconds are cut off, so a start 59 seconds away counts as 0 minutes and reads "now", as does one
 * already past.
 */
export function formatRelativeStart(now: Date, start: Date) {
  const minutes = differenceInMinutes(start, now)
  return minutes < 1 ? 'now' : formatStartsIn(minutes)
}

export const formatTodayCount = (count: number) => (count === 0 ? 'Clear day' : `${count} today`)

/** Null while nobody knows the sessions. */
export function getStartAriaLabel(sessions: AgendaSession[] | null, now: Date) {
  // Relies on the list's order for what comes next. Null and an empty list both give undefined
  // here and are told apart below.
  const next = sessions?.[0]
  if (next) return `Halvend — next session ${formatRelativeStart(now, next.startAt)}`
  return sessions ? 'Halvend — no sessions' : 'Halvend'
}
