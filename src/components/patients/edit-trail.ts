import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { formatDayLabel } from '@/i18n/dates'
import type { Patient } from '@/services/patients'
import { useUserRole } from '@/services/teams'

/** Tells of any record who changed it last. Only those who share it with a team want to know. */
export function useEditTrail() {
  const { userId, role } = useUserRole()
  const today = useToday()
  return (record: Pick<Patient, 'editedAt' | 'editedBy'> | undefined) => {
    if (role === null || !record?.editedBy || !record.editedAt) return null
    const date = formatDayLabel(record.editedAt, today)
    const { id, name } = record.editedBy
    return id === userId
      ? t('patients.editTrail.byYou', { date })
      : t('patients.editTrail.byTeammate', { name, date })
  }
}
