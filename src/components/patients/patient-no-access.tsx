import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

/** In place of a patient, or of a chat about one, whom the backend keeps from this user. */
export const PatientNoAccess = () => (
  <div data-slot="patient-no-access" className="grid grow place-items-center p-4">
    <EmptyState
      bordered={false}
      icon={Icons.Lock}
      title={t('patients.noAccess.title')}
      description={t('patients.noAccess.description')}
      action={
        <Button asChild size="sm" variant="secondary">
          <Link to="/patients">{t('patients.noAccess.back')}</Link>
        </Button>
      }
    />
  </div>
)
