import { differenceInCalendarDays, formatDistanceToNow, isValid, parseISO, startOfDay } from 'date-fns'
import { formatAge } from '@/components/patients/patient-age'
import { DATE_LOCALE, t } from '@/i18n'
import { formatDate } from '@/i18n/dates'
import type { Patient } from '@/services/patients'
import { useUserRole } from '@/services/teams'

type OfPatient = { patient: Patient }

export const PatientAge = ({ patient }: OfPatient) => formatAge(patient.dateOfBirth) ?? '—'

export function PatientCreatorLabel({ patient: { createdBy, createdByIsMember } }: OfPatient) {
  const { userId } = useUserRole()
  if (createdBy === undefined || createdByIsMember === undefined) return '—'
  if (!createdBy || !createdByIsMember) return t('patients.list.creator.formerMember')
  return createdBy.id === userId ? t('patients.list.creator.you') : createdBy.name
}

type LastSessionCellProps = OfPatient & { isInline?: boolean }

export function LastSessionCell({ patient: { lastVisit }, isInline = false }: LastSessionCellProps) {
  const date = parseISO(lastVisit ?? '')
  if (!isValid(date)) {
    return <span className="text-base-foreground-placeholder">{t('patients.list.noSession')}</span>
  }
  const relative = formatLastVisitRelative(date)
  if (isInline) return `${formatDate(lastVisit)} · ${relative}`
  return (
    <>
      {formatDate(lastVisit)}
      <span className="block text-xs text-base-foreground-placeholder first-letter:uppercase">
        {relative}
      </span>
    </>
  )
}

function formatLastVisitRelative(date: Date) {
  const daysAgo = differenceInCalendarDays(new Date(), date)
  if (daysAgo <= 0) return t('patients.list.relative.today')
  if (daysAgo === 1) return t('patients.list.relative.yesterday')
  return formatDistanceToNow(startOfDay(date), { addSuffix: true, locale: DATE_LOCALE })
}
