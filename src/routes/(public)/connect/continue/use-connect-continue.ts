import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { isUnauthorizedError } from '@/config/backend/api'
import { t } from '@/i18n'
import { clearSignedIn, endCurrentSession, isSignOutUnsent, repeatUnsentSignOut } from '@/services/auth'
import { fetchMe } from '@/services/users'
import { buildConnectContinuePath } from './authorize-address'

/** Any other failure lets the visitor go on: the authorization page asks again if it has to. */
const isSessionMissing = async () =>
  isSignOutUnsent() || fetchMe({ skipAuthRedirect: true }).then(() => false, isUnauthorizedError)

/** Sends the browser on to the authorization once it carries a session, signing in anew where that is asked for. */
export function useConnectContinue(authorizeUrl: string | undefined, needsFreshSignIn: boolean) {
  const navigate = useNavigate()
  const [isAwaitingSignIn, setIsAwaitingSignIn] = useState(false)

  const signIn = (backTo: string) =>
    navigate({ to: '/login', search: { redirect: buildConnectContinuePath(backTo) }, replace: true })

  const signInAgain = async () => {
    if (!authorizeUrl) return
    const end = await endCurrentSession({ force: true })
    if (end === 'ended') await signIn(authorizeUrl)
    else toast.error(t(`login.${end}`))
  }

  const signInFirst = async (backTo: string) => {
    repeatUnsentSignOut()
    clearSignedIn()
    await signIn(backTo)
  }

  const check = useEffectEvent(() => {
    if (!authorizeUrl) return
    void isSessionMissing().then((isMissing) => {
      if (isMissing) void signInFirst(authorizeUrl)
      else if (needsFreshSignIn) setIsAwaitingSignIn(true)
      else window.location.replace(authorizeUrl)
    })
  })
  useEffect(() => {
    check()
    // Going back from the authorization shows this page as it was left, with nothing running.
    const onPageShow = ({ persisted }: PageTransitionEvent) => persisted && check()
    window.addEventListener('pageshow', onPageShow)
    return () => window.removeEventListener('pageshow', onPageShow)
  }, [])

  return { isAwaitingSignIn, signInAgain }
}
