import { differenceInYears } from 'date-fns'
import { t } from '@/i18n'
import { formatDate, parseIsoDate } from '@/i18n/dates'

type BirthDate = string | null | undefined

/** "DOB May 4, 1957"; empty when it is not known. */
export const formatBirthDate = (dateOfBirth: BirthDate) =>
  parseIsoDate(dateOfBirth ?? '')
    ? t('visitDetail.patientTab.dateOfBirth', { date: formatDate(dateOfBirth) })
    : ''

/** "DOB May 4, 1957 · 68 yrs"; empty when the day of birth is not known. */
export function formatBirth(dateOfBirth: BirthDate) {
  const day = parseIsoDate(dateOfBirth ?? '')
  if (!day) return ''
  const age = t('patients.list.age', { count: differenceInYears(new Date(), day) })
  return `${formatBirthDate(dateOfBirth)} · ${age}`
}
