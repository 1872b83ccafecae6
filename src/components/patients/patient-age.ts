import { differenceInYears } from 'date-fns'
import { t } from '@/i18n'
import { formatDate, parseIsoDate } from '@/i18n/dates'

/** "DOB May 4, 1957 · 68 yrs"; empty when the day of birth is not known. */
export function formatBirth(dateOfBirth: string | null | undefined) {
  const day = parseIsoDate(dateOfBirth ?? '')
  if (!day) return ''
  const date = t('visitDetail.patientTab.dateOfBirth', { date: formatDate(dateOfBirth) })
  return `${date} · ${t('patients.list.age', { count: differenceInYears(new Date(), day) })}`
}
