/*
 * Turns the address in the query into one of three views: invalid, sign in again, or working. The
 * address is checked first, and only the checked form goes to `useConnectContinue`, which does the
 * redirecting and tells when the visitor has to act. Until then the working view stays.
 */
import { useSearch } from '@tanstack/react-router'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { getApiAddress } from '@/config/backend/api-address'
import { t } from '@/i18n'
import { WorkingView } from '../../-components/working-view'
import { ConnectContinueInvalidView, ConnectContinueSignInAgainView } from './-components/connect-cards'
import { resolveAuthorizeUrl } from './authorize-address'
import { useConnectContinue } from './use-connect-continue'

/** The backend sends the browser here while an AI assistant connects to the clinician's account. */
export function ConnectContinuePage() {
  const { return_to, reauth } = useSearch({ from: '/connect/continue' })
  const authorizeUrl = resolveAuthorizeUrl(return_to, getApiAddress().origin)
  // Only the exact text `1` asks for a fresh sign-in. Without a valid address the hook does
  // nothing.
  const { isAwaitingSignIn, signInAgain } = useConnectContinue(authorizeUrl, reauth === '1')
  return (
    <PublicPageFrame>
      {!authorizeUrl ? (
        <ConnectContinueInvalidView />
      ) : isAwaitingSignIn ? (
        <ConnectContinueSignInAgainView onSignInAgain={signInAgain} />
      ) : (
        <WorkingView text={t('connectContinue.continuing')} />
      )}
    </PublicPageFrame>
  )
}
