import { useSearch } from '@tanstack/react-router'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { BackToLoginLink } from '../-components/back-to-login-link'
import { GuestHeading } from '../-components/guest-heading'
import { GuestLayout } from '../-components/layout/guest-layout'
import { ResetPasswordForm } from './-components/reset-password-form'

/** The mailed link leads here. */
export function ResetPasswordPage() {
  const { email, token } = useSearch({ from: '/(public)/_guest/reset-password' })
  return (
    <GuestLayout>
      <div className="flex flex-col gap-6">
        <GuestHeading icon={Icons.Lock} title={t('resetPassword.title')} />
        <p className="text-balance text-base-foreground-muted">{t('resetPassword.subtitle')}</p>
        <ResetPasswordForm email={email} token={token} />
        <BackToLoginLink />
      </div>
    </GuestLayout>
  )
}
