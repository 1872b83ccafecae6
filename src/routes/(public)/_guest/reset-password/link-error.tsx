import { Link, SearchParamError } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { t } from '@/i18n'
import { RouteErrorScreen } from '@/routes/-components/route-error-screen'
import { GuestLayout } from '../-components/layout/guest-layout'

/** A link may have been cut or damaged on its way. A page that could not be fetched says nothing about its link. */
export function ResetLinkError({ error }: { error: unknown }) {
  if (!(error instanceof SearchParamError)) return <RouteErrorScreen error={error} />
  return (
    <GuestLayout>
      <div className="flex flex-col items-center gap-4 text-center">
        <p className="text-balance text-base-foreground-muted">{t('resetPassword.invalidToken')}</p>
        <Button variant="tertiary" size="inline" asChild>
          <Link to="/forgot-password">{t('forgotPassword.title')}</Link>
        </Button>
      </div>
    </GuestLayout>
  )
}
