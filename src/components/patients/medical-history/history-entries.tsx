import type { ReactNode } from 'react'
import { Badge } from '@/components/kit/status/badge'
import { Icons, type Icon } from '@/components/kit/foundations/icons'
import { t, type TextKey } from '@/i18n'
import { formatMonthYear } from '@/i18n/dates'
import { REFERRAL_STATUS, type Patient } from '@/services/patients'

/** How an entry of the history reads, whatever its kind. */
export interface HistoryEntry {
  id: number
  /** The most telling line first. */
  lines: (string | null)[]
  aside?: ReactNode
}

export interface HistoryKind {
  title: TextKey
  emptyMessage: TextKey
  icon: Icon
  entriesOf: (patient: Patient) => HistoryEntry[]
}

/** In the order in which a clinician asks for them. */
export const HISTORY_KINDS: HistoryKind[] = [
  {
    title: 'patients.preEncounter.medications',
    emptyMessage: 'patients.preEncounter.empty.medications',
    icon: Icons.Pill,
    entriesOf: ({ medications }) =>
      medications.map(({ id, name, dosage, frequency }) => ({ id, lines: [`${name} ${dosage}`, frequency] })),
  },
  {
    title: 'patients.preEncounter.chronicConditions',
    emptyMessage: 'patients.preEncounter.empty.chronicConditions',
    icon: Icons.Brain,
    entriesOf: ({ chronicConditions }) => chronicConditions.map(({ id, name }) => ({ id, lines: [name] })),
  },
  {
    title: 'patients.preEncounter.allergies',
    emptyMessage: 'patients.preEncounter.empty.allergies',
    icon: Icons.TriangleAlert,
    entriesOf: ({ allergies }) =>
      allergies.map(({ id, substance, reaction }) => ({ id, lines: [substance, reaction] })),
  },
  {
    title: 'patients.preEncounter.referrals',
    emptyMessage: 'patients.preEncounter.empty.referrals',
    icon: Icons.ArrowLeftRight,
    entriesOf: ({ referrals }) =>
      referrals.map(({ id, specialty, doctor, notes, date, status }) => ({
        id,
        lines: [specialty, doctor, notes, formatMonthYear(date)],
        aside: <ReferralStatus isCompleted={status === REFERRAL_STATUS.Completed} />,
      })),
  },
  {
    title: 'patients.preEncounter.surgeries',
    emptyMessage: 'patients.preEncounter.empty.surgeries',
    icon: Icons.Stethoscope,
    entriesOf: ({ surgeries }) =>
      surgeries.map(({ id, procedure, facility, outcome, date }) => ({
        id,
        lines: [procedure, facility, outcome],
        aside: formatMonthYear(date),
      })),
  },
  {
    title: 'patients.preEncounter.hospitalizations',
    emptyMessage: 'patients.preEncounter.empty.hospitalizations',
    icon: Icons.Hospital,
    entriesOf: ({ hospitalizations }) =>
      hospitalizations.map(({ id, facility, reason, outcome, date }) => ({
        id,
        lines: [facility, reason, outcome],
        aside: formatMonthYear(date),
      })),
  },
]

const ReferralStatus = ({ isCompleted }: { isCompleted: boolean }) => (
  <Badge size="sm" color={isCompleted ? 'success' : 'warning'}>
    {t(isCompleted ? 'patients.status.completed' : 'patients.status.pending')}
  </Badge>
)
