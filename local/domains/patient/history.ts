import { z } from 'zod'
import type { Call } from '../../core/server/call.ts'
import { created } from '../../core/server/answers.ts'
import type { Module } from '../../core/server/module.ts'
import { refuse } from '../../core/server/refusal.ts'
import { day, name as shortText, optionalText, pastDay } from '../../core/server/values.ts'
import { openPatientOf, stamp } from './access.ts'
import type { HistoryEntry, HistoryKind } from './stored.ts'

/** What each kind of entry holds; `today` is the last day that may be in the past. */
const FIELDS: Record<HistoryKind, (today: string) => z.ZodObject> = {
  allergies: () => z.object({ substance: shortText, reaction: shortText }),
  chronic_conditions: () => z.object({ name: shortText }),
  hospitalizations: (today) =>
    z.object({ date: pastDay(today), facility: shortText, reason: shortText, outcome: shortText }),
  medications: () => z.object({ name: shortText, dosage: shortText, frequency: shortText }),
  referrals: () =>
    z.object({
      specialty: shortText,
      doctor: shortText,
      date: day,
      status: z.enum(['pending', 'completed']),
      notes: optionalText(1_000),
    }),
  surgeries: (today) =>
    z.object({ procedure: shortText, date: pastDay(today), facility: shortText, outcome: shortText }),
}

const KINDS: HistoryKind[] = [
  'allergies',
  'chronic_conditions',
  'hospitalizations',
  'medications',
  'referrals',
  'surgeries',
]

/** The six lists of what came before the first visit. */
export const patientHistory: Module = ({ api, world }) => {
  for (const kind of KINDS) {
    const path = `patients/:id/${kind.replace('_', '-')}`
    const read = (call: Call) => call.read(FIELDS[kind](world.clock.today(call.user.timezone)))

    api.post(path, (call) => {
      const patient = openPatientOf(call)
      const entry: HistoryEntry = { id: world.newId('history_entries'), ...read(call), ...stamp(call) }
      patient[kind].push(entry)
      Object.assign(patient, stamp(call))
      return created(entry)
    })

    api.put(`${path}/:itemId`, (call) => {
      const patient = openPatientOf(call)
      const entry = patient[kind].find(({ id }) => id === call.id('itemId')) ?? refuse('not_found')
      Object.assign(patient, stamp(call))
      return Object.assign(entry, read(call), stamp(call))
    })

    api.delete(`${path}/:itemId`, (call) => {
      const patient = openPatientOf(call)
      const rest = patient[kind].filter(({ id }) => id !== call.id('itemId'))
      if (rest.length === patient[kind].length) refuse('not_found')
      patient[kind] = rest
      Object.assign(patient, stamp(call))
    })
  }
}
