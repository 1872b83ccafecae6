import { useState } from 'react'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { BackToLoginLink } from '../-components/back-to-login-link'
import { GuestHeading } from '../-components/guest-heading'
import { GuestLayout } from '../-components/layout/guest-layout'
import { ForgotPasswordForm } from './-components/forgot-password-form'

export function ForgotPasswordPage() {
  const [isSent, setIsSent] = useState(false)
  return (
    <GuestLayout>
      <div className="flex flex-col gap-6">
        <GuestHeading icon={Icons.Lock} title={t('forgotPassword.title')} />
        {/* A live region, because the form that had the focus is gone. */}
        <p role="status" className="text-balance text-base-foreground-muted">
          {t(isSent ? 'forgotPassword.successMessage' : 'forgotPassword.subtitle')}
        </p>
        {!isSent && <ForgotPasswordForm onSuccess={() => setIsSent(true)} />}
        <BackToLoginLink />
      </div>
    </GuestLayout>
  )
}
