import { REFERRAL_STATUS } from '@/services/patients'
import type { HistoryEntry, HistoryField, HistoryKind } from './history-kinds'

/** What the form of an entry holds, by the names of its fields. */
export type HistoryValues = Record<string, string | null>

const emptyValueOf = ({ input }: HistoryField) => (input === 'referralStatus' ? REFERRAL_STATUS.Pending : '')

export function historyValuesOf({ fields }: HistoryKind, entry: HistoryEntry | undefined): HistoryValues {
  if (!entry) return Object.fromEntries(fields.map((field) => [field.name, emptyValueOf(field)]))
  const { id: _id, editedAt: _editedAt, editedBy: _editedBy, ...values } = entry
  return values
}
