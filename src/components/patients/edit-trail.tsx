import { t } from '@/i18n'
import { formatDayLabel } from '@/i18n/dates'
import type { Patient } from '@/services/patients'
import { useUserRole } from '@/services/teams'

type EditedRecord = Pick<Patient, 'editedAt' | 'editedBy'>

/** Who changed a record last; only those who share it with a team want to know. */
export function useEditTrail(record: EditedRecord | undefined) {
  const { userId, role } = useUserRole()
  if (role === null || !record?.editedBy || !record.editedAt) return null
  const date = formatDayLabel(record.editedAt)
  const { id, name } = record.editedBy
  return id === userId
    ? t('patients.editTrail.byYou', { date })
    : t('patients.editTrail.byTeammate', { name, date })
}

export function EditTrailLine({ trail }: { trail: EditedRecord }) {
  const text = useEditTrail(trail)
  return text && <p className="text-xs text-base-foreground-placeholder">{text}</p>
}
