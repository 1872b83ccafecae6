import type { HistoryEntry, HistoryKind, StoredPatient } from '../../patient/stored.ts'
import { newSource, type Fact } from './fact.ts'

/** What the patient's own record holds: six lists and a memory. */

const LISTS: Record<HistoryKind, { heading: string; line: (entry: Record<string, string>) => string }> = {
  allergies: {
    heading: 'Allergies',
    line: ({ substance = '', reaction = '' }) => `${substance}: ${reaction.toLowerCase()}`,
  },
  chronic_conditions: { heading: 'Chronic conditions', line: ({ name = '' }) => name },
  medications: {
    heading: 'Medications',
    line: ({ name = '', dosage = '', frequency = '' }) => `${name} ${dosage}, ${lowerFirst(frequency)}`,
  },
  referrals: {
    heading: 'Referrals',
    line: ({ specialty = '', doctor = '', status = '', date = '' }) =>
      `${specialty}, ${doctor}: ${status}, ${date}`,
  },
  surgeries: {
    heading: 'Surgeries',
    line: ({ procedure = '', facility = '', date = '', outcome = '' }) =>
      `${procedure} on ${date} at ${facility}: ${lowerFirst(outcome)}`,
  },
  hospitalizations: {
    heading: 'Hospitalizations',
    line: ({ reason = '', facility = '', date = '', outcome = '' }) =>
      `${reason} on ${date} at ${facility}: ${lowerFirst(outcome)}`,
  },
}

export function historyFacts(patient: StoredPatient, kind: HistoryKind): Fact[] {
  const { heading, line } = LISTS[kind]
  const lines = patient[kind].map((entry) => line(textsOf(entry)))
  const source = newSource({
    id: `patient-${patient.id}-${kind}`,
    kind: 'chart',
    label: heading,
    passage: lines.join('; ') || null,
  })
  return lines.map((text) => ({ text, heading, source }))
}

const KINDS: HistoryKind[] = [
  'chronic_conditions',
  'medications',
  'allergies',
  'surgeries',
  'hospitalizations',
  'referrals',
]

export const wholeHistory = (patient: StoredPatient): Fact[] =>
  KINDS.flatMap((kind) => historyFacts(patient, kind))

export function memoryFacts(patient: StoredPatient): Fact[] {
  if (!patient.memory) return []
  const source = newSource({
    id: `patient-${patient.id}-memory`,
    kind: 'chart',
    label: 'Memory',
    passage: patient.memory.slice(0, 300),
  })
  return sentencesOf(patient.memory).map((text) => ({ text, heading: 'Memory', source }))
}

/** Statements that stand in one paragraph. */
export const sentencesOf = (text: string): string[] =>
  text
    .split(/(?<=[.!?])\s+(?=[\p{Lu}¿¡])|\n+/u)
    .map((sentence) => sentence.trim())
    .filter(Boolean)

const textsOf = (entry: HistoryEntry): Record<string, string> =>
  Object.fromEntries(
    Object.entries(entry).flatMap(([field, value]) => (typeof value === 'string' ? [[field, value]] : [])),
  )

const lowerFirst = (text: string) => text.charAt(0).toLowerCase() + text.slice(1)
