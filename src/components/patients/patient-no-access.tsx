import { ClosedRecord } from '@/components/frame/closed-record'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

/** In place of a patient, or of a chat about one, whom the backend keeps from this user. */
export const PatientNoAccess = () => (
  <ClosedRecord
    data-slot="patient-no-access"
    icon={Icons.Lock}
    title={t('patients.noAccess.title')}
    description={t('patients.noAccess.description')}
    back={{ to: '/patients', label: t('patients.noAccess.back') }}
  />
)
