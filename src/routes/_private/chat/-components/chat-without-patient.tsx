import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'

/** An old chat whose patient is unknown. */
export const ChatWithoutPatient = () => (
  <div className="grid grow place-items-center p-4">
    <EmptyState
      bordered={false}
      icon={Icons.MessageCircle}
      title={t('chat.noPatientTitle')}
      description={t('chat.noPatientHint')}
      action={
        <Button asChild variant="secondary" size="sm">
          <Link to="/patients">{t('chat.goToPatients')}</Link>
        </Button>
      }
    />
  </div>
)
