import { useSearch } from '@tanstack/react-router'
import { toast } from 'sonner'
import { t } from '@/i18n'
import { DesktopHandoffStatusView } from '../../-components/desktop-handoff-status-view'
import { GuestLayout } from '../../-components/layout/guest-layout'
import { linkQuillmereAccount } from '../../-sign-in/link-quillmere-account'
import { isDesktopHandoffActive, useDesktopRedirect } from '../../-sign-in/use-desktop-redirect'
import { useEnterApplication } from '../../-sign-in/use-enter-application'
import { useLogin } from '../../-sign-in/use-login'
import { DevLoginForm } from './dev-login-form'
import { LoginForm } from './login-form'
import { TwoFactorForm } from './two-factor-form'

/** `vite.config.ts` writes it into the code, so that other builds don't even contain what stands behind it. */
declare const IS_LOCAL_BUILD: boolean

export function BrowserLogin() {
  const { redirect, link } = useSearch({ from: '/(public)/_guest/login' })
  const { status, redirectToDesktop, reopenApp } = useDesktopRedirect()
  const { enterApplication, isEntering } = useEnterApplication({
    redirect,
    beforeLeaving: link && linkQuillmereAccount,
  })
  const openSession = (desktopCode: string | undefined) =>
    desktopCode ? redirectToDesktop(desktopCode) : enterApplication()
  const login = useLogin({
    onAuthenticated: openSession,
    onFailure: () => toast.error(t('login.sorvantaError')),
    onExpired: () => toast.error(t('login.error')),
  })
  const isPending = login.isPending || isEntering

  if (isDesktopHandoffActive(status)) return <DesktopHandoffStatusView status={status} onReopen={reopenApp} />
  return (
    <GuestLayout>
      {login.needsOneTimePassword ? (
        <TwoFactorForm login={login} isPending={isPending} />
      ) : (
        <>
          <LoginForm login={login} isPending={isPending} />
          {IS_LOCAL_BUILD && <DevLoginForm onAuthenticated={openSession} isPending={isPending} />}
        </>
      )}
    </GuestLayout>
  )
}
