import { ClosedRecord } from '@/components/frame/closed-record'
import { Icons } from '@/components/kit/foundations/icons'
import { isNotFoundError } from '@/config/backend/api'
import { t } from '@/i18n'

/** In place of a patient, or of a chat about one, who is gone or whom the backend keeps from this user. */
export function ClosedPatient({ error }: { error: unknown }) {
  const back = { to: '/patients', label: t('patients.noAccess.back') } as const
  return isNotFoundError(error) ? (
    <ClosedRecord
      icon={Icons.User}
      title={t('patients.gone.title')}
      description={t('patients.gone.description')}
      back={back}
    />
  ) : (
    <ClosedRecord
      data-slot="patient-no-access"
      icon={Icons.Lock}
      title={t('patients.noAccess.title')}
      description={t('patients.noAccess.description')}
      back={back}
    />
  )
}
