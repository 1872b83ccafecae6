import { differenceInYears } from 'date-fns'
import { t } from '@/i18n'
import { formatDate, parseIsoDate } from '@/i18n/dates'

type BirthDate = string | null | undefined

/** "DOB May 4, 1957"; empty when it is not known. */
export const formatBirthDate = (dateOfBirth: BirthDate) =>
  parseIsoDate(dateOfBirth ?? '')
    ? t('visitDetail.patientTab.dateOfBirth', { date: formatDate(dateOfBirth) })
    : ''

/** "68 yrs"; null when it is not known. */
export function formatAge(dateOfBirth: BirthDate) {
  const day = parseIsoDate(dateOfBirth ?? '')
  return day && t('patients.list.age', { count: differenceInYears(new Date(), day) })
}

/** "DOB May 4, 1957 · 68 yrs"; empty when the day of birth is not known. */
export function formatBirth(dateOfBirth: BirthDate) {
  const age = formatAge(dateOfBirth)
  return age ? `${formatBirthDate(dateOfBirth)} · ${age}` : ''
}
