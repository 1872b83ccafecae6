import type { ReactNode } from 'react'
import { Badge } from '@/components/kit/status/badge'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import { formatMonthYear } from '@/i18n/dates'
import { REFERRAL_STATUS, type HistoryList, type Patient } from '@/services/patients'

/** How a field is filled in. Plain text, unless it says otherwise; only notes may stay empty. */
type FieldInput = 'text' | 'day' | 'pastDay' | 'referralStatus' | 'notes'

export type HistoryField = { name: string; label: TextKey; input?: FieldInput }

/** An entry of the history as it reads, whatever its kind. The first line goes before the others. */
export type HistoryEntry = Patient[HistoryList][number]
type ShownEntry = { entry: HistoryEntry; lines: (string | null)[]; aside?: ReactNode }

export interface HistoryKind {
  list: HistoryList
  /** As its texts call one entry. */
  name: 'medication' | 'chronicCondition' | 'allergy' | 'referral' | 'surgery' | 'hospitalization'
  icon: Icon
  /** In the order of the form. What the first one holds names the entry. */
  fields: HistoryField[]
  entriesOf: (patient: Patient) => ShownEntry[]
}

/** In the order in which a clinician asks for them. */
export const HISTORY_KINDS: HistoryKind[] = [
  {
    list: 'medications',
    name: 'medication',
    icon: Icons.Pill,
    fields: [
      { name: 'name', label: 'patients.preEncounter.fields.medication.name' },
      { name: 'dosage', label: 'patients.preEncounter.fields.medication.dosage' },
      { name: 'frequency', label: 'patients.preEncounter.fields.medication.frequency' },
    ],
    entriesOf: ({ medications }) =>
      medications.map((entry) => ({ entry, lines: [`${entry.name} ${entry.dosage}`, entry.frequency] })),
  },
  {
    list: 'chronicConditions',
    name: 'chronicCondition',
    icon: Icons.Brain,
    fields: [{ name: 'name', label: 'patients.preEncounter.fields.chronicCondition.name' }],
    entriesOf: ({ chronicConditions }) => chronicConditions.map((entry) => ({ entry, lines: [entry.name] })),
  },
  {
    list: 'allergies',
    name: 'allergy',
    icon: Icons.TriangleAlert,
    fields: [
      { name: 'substance', label: 'patients.preEncounter.fields.allergy.substance' },
      { name: 'reaction', label: 'patients.preEncounter.fields.allergy.reaction' },
    ],
    entriesOf: ({ allergies }) =>
      allergies.map((entry) => ({ entry, lines: [entry.substance, entry.reaction] })),
  },
  {
    list: 'referrals',
    name: 'referral',
    icon: Icons.ArrowLeftRight,
    fields: [
      { name: 'specialty', label: 'patients.preEncounter.fields.referral.specialty' },
      { name: 'doctor', label: 'patients.preEncounter.fields.referral.doctor' },
      { name: 'date', label: 'patients.preEncounter.fields.referral.date', input: 'day' },
      { name: 'status', label: 'patients.preEncounter.fields.referral.status', input: 'referralStatus' },
      { name: 'notes', label: 'patients.preEncounter.fields.referral.notes', input: 'notes' },
    ],
    entriesOf: ({ referrals }) =>
      referrals.map((entry) => ({
        entry,
        lines: [entry.specialty, entry.doctor, entry.notes, formatMonthYear(entry.date)],
        aside: <ReferralStatus isCompleted={entry.status === REFERRAL_STATUS.Completed} />,
      })),
  },
  {
    list: 'surgeries',
    name: 'surgery',
    icon: Icons.Stethoscope,
    fields: [
      { name: 'procedure', label: 'patients.preEncounter.fields.surgery.procedure' },
      { name: 'date', label: 'patients.preEncounter.fields.surgery.date', input: 'pastDay' },
      { name: 'facility', label: 'patients.preEncounter.fields.surgery.facility' },
      { name: 'outcome', label: 'patients.preEncounter.fields.surgery.outcome' },
    ],
    entriesOf: ({ surgeries }) =>
      surgeries.map((entry) => ({
        entry,
        lines: [entry.procedure, entry.facility, entry.outcome],
        aside: formatMonthYear(entry.date),
      })),
  },
  {
    list: 'hospitalizations',
    name: 'hospitalization',
    icon: Icons.Hospital,
    fields: [
      { name: 'facility', label: 'patients.preEncounter.fields.hospitalization.facility' },
      { name: 'date', label: 'patients.preEncounter.fields.hospitalization.date', input: 'pastDay' },
      { name: 'reason', label: 'patients.preEncounter.fields.hospitalization.reason' },
      { name: 'outcome', label: 'patients.preEncounter.fields.hospitalization.outcome' },
    ],
    entriesOf: ({ hospitalizations }) =>
      hospitalizations.map((entry) => ({
        entry,
        lines: [entry.facility, entry.reason, entry.outcome],
        aside: formatMonthYear(entry.date),
      })),
  },
]

const ReferralStatus = ({ isCompleted }: { isCompleted: boolean }) => (
  <Badge size="sm" color={isCompleted ? 'success' : 'warning'}>
    {t(isCompleted ? 'patients.status.completed' : 'patients.status.pending')}
  </Badge>
)
