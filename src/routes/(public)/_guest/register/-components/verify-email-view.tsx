import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { GuestHeading } from '../../-components/guest-heading'

export const VerifyEmailView = ({ isInvitedToTeam }: { isInvitedToTeam: boolean }) => (
  <div role="status" className="flex flex-col gap-4 text-base-foreground-muted">
    <GuestHeading icon={Icons.MailCheck} title={t('register.verifyEmailTitle')} />
    <p>{t('register.verifyEmailSubtitle')}</p>
    {isInvitedToTeam && <p>{t('register.verifyEmailInvited')}</p>}
  </div>
)
