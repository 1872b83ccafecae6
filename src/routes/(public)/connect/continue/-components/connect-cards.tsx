/*
 * Two result cards for the page that continues an authorization: one asks for a new sign-in, the
 * other says the address is invalid and links to the start page. Neither decides when it is shown;
 * the first only runs the callback it is given.
 */
import { useMutation } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { PublicResultCard } from '../../../-components/public-result-card'

export function ConnectContinueSignInAgainView({ onSignInAgain }: { onSignInAgain: () => Promise<void> }) {
  // Wrapped in a mutation for its pending state, which keeps the button loading until the returned
  // promise settles.
  const signInAgain = useMutation({ mutationFn: onSignInAgain })
  return (
    <PublicResultCard
      icon={<Icons.ShieldCheck className="size-8 text-brand-ring" />}
      title={t('connectContinue.reauth.title')}
      body={t('connectContinue.reauth.body')}
    >
      <Button isLoading={signInAgain.isPending} onClick={() => signInAgain.mutate()}>
        {t('connectContinue.reauth.action')}
      </Button>
    </PublicResultCard>
  )
}

export const ConnectContinueInvalidView = () => (
  <PublicResultCard
    icon={<Icons.TriangleAlert className="size-8 text-danger-ring" />}
    title={t('connectContinue.invalid.title')}
    body={t('connectContinue.invalid.body')}
  >
    <Button asChild>
      <Link to="/">{t('connectContinue.invalid.action')}</Link>
    </Button>
  </PublicResultCard>
)
