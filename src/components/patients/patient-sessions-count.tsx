import { Badge } from '@/components/kit/status/badge'
import { t } from '@/i18n'

export const PatientSessionsCountChip = ({ count }: { count: number }) => (
  <Badge size="sm" color={count > 0 ? 'brand' : 'default'}>
    {t('patients.list.sessionsCount', { count })}
  </Badge>
)
