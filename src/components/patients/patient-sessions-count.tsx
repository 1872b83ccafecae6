/*
 * Words the number of a patient's sessions, and shows it as a chip that is coloured unless the
 * number is zero or unknown.
 */
import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'

/**
 * An undefined count reads as 0.
 */
export const formatSessionsCount = (count = 0) => t('patients.list.sessionsCount', { count })

export const PatientSessionsCountChip = ({ count }: { count: number | undefined }) => (
  <Badge size="sm" color={count ? 'brand' : 'default'}>
    {formatSessionsCount(count)}
  </Badge>
)
