import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { GuestLayout } from '../../-components/layout/guest-layout'
import { useDesktopBrowserLogin } from '../../-sign-in/use-desktop-browser-login'
import { LoginHeroTitle } from './login-hero-title'

export function DesktopLoginScreen() {
  const { openBrowserLogin, isAuthenticating } = useDesktopBrowserLogin()
  return (
    <GuestLayout>
      <div className="flex flex-col gap-8">
        <LoginHeroTitle />
        <Button
          size="lg"
          SuffixIcon={<Icons.ArrowUpRight />}
          isLoading={isAuthenticating}
          onClick={openBrowserLogin}
        >
          {t('login.signInViaBrowser')}
        </Button>
      </div>
    </GuestLayout>
  )
}
