import { HISTORY_FORMS, REFERRAL_STATUS } from '@/services/patients'
import type { HistoryEntry, HistoryField, HistoryKind } from './history-kinds'

/** What the form of an entry holds, by the names of its fields. */
export type HistoryValues = Record<string, string | null>

const emptyValueOf = ({ input }: HistoryField) => (input === 'referralStatus' ? REFERRAL_STATUS.Pending : '')

export function historyValuesOf(
  { list, fields }: HistoryKind,
  entry: HistoryEntry | undefined,
): HistoryValues {
  // The schema of the form leaves out what only a stored entry has.
  if (entry) return HISTORY_FORMS[list].parse(entry)
  return Object.fromEntries(fields.map((field) => [field.name, emptyValueOf(field)]))
}
