import type { HistoryKind, StoredPatient } from '../../../patient/stored.ts'
import type { Block } from '../../message.ts'

const HIDDEN = new Set(['id', 'edited_at', 'edited_by'])

/** One of the lists of a patient's record, with a column for each of its fields. */
export function tableOf(patient: StoredPatient, kind: HistoryKind): Block {
  const fields = Object.keys(patient[kind][0] ?? {}).filter((field) => !HIDDEN.has(field))
  const capitalised = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)
  const columns = fields.map((key) => ({ key, label: capitalised(key) }))
  const rows = patient[kind].map((entry) =>
    Object.fromEntries(
      fields.map((field) => [field, typeof entry[field] === 'string' ? entry[field] : null]),
    ),
  )
  return { type: 'Table', props: { title: capitalised(kind.replaceAll('_', ' ')), columns, rows } }
}
