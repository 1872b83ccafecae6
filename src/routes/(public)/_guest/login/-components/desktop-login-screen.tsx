import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useLoadedScreens } from '@/routes/load-screens'
import { GuestLayout } from '../../-components/layout/guest-layout'
import { useDesktopBrowserLogin } from '../../-sign-in/use-desktop-browser-login'
import { LoginHeroTitle } from './login-hero-title'

export function DesktopLoginScreen() {
  const { openBrowserLogin, isAuthenticating } = useDesktopBrowserLogin()
  const screens = useLoadedScreens()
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
        {screens && <screens.RecommendedUpdateCard />}
      </div>
    </GuestLayout>
  )
}
