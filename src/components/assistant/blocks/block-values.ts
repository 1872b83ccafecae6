import { t } from '@/i18n'
import { formatDate, parseIsoDate } from '@/i18n/dates'
import type { BlockRow } from '@/services/assistant'

/** Days are written as everywhere else; other texts stay as they are. */
export const formatAxisValue = (value: string) => (parseIsoDate(value) ? formatDate(value) : value)

export function formatBlockValue(value: BlockRow[string] | undefined): string {
  if (typeof value === 'boolean')
    return t(value ? 'chat.generativeUi.table.yes' : 'chat.generativeUi.table.no')
  return formatAxisValue(String(value ?? ''))
}

const MINUS_SIGN = '−'

/** A hyphen is too short to be seen before a figure. */
export const formatStatDelta = (delta: string) => delta.trim().replace(/^-/, MINUS_SIGN)

/** So that no row is left with a single figure, where that can be. */
export function statGroupColumns(count: number): 1 | 2 | 3 {
  if (count === 1) return 1
  return count === 2 || count === 4 ? 2 : 3
}

/** The item shows its date already. */
export const stripTrailingDate = (label: string, date: string) =>
  label.endsWith(` · ${date}`) ? label.slice(0, -` · ${date}`.length) : label
