import { useNavigate } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { isUnauthorizedError } from '@/config/backend/api'
import { endCurrentSession, isSignOutUnsent } from '@/services/auth'
import { fetchMe } from '@/services/users'
import { buildConnectContinuePath } from './authorize-address'

/** Whoever isn't signed in is sent to the sign-in by this page itself, with a way back of its own. */
const request = { skipAuthRedirect: true }

/** Any other failure lets the visitor go on: the authorization page asks again if it has to. */
const isSessionMissing = async () =>
  isSignOutUnsent() || fetchMe(request).then(() => false, isUnauthorizedError)

/** Sends the browser on to the authorization once it carries a session, signing in anew where that is asked for. */
export function useConnectContinue(authorizeUrl: string | undefined, needsFreshSignIn: boolean) {
  const navigate = useNavigate()
  const [isAwaitingSignIn, setIsAwaitingSignIn] = useState(false)

  const signInAgain = async () => {
    if (!authorizeUrl) return
    await endCurrentSession({ force: true, logoutConfig: request })
    const redirect = buildConnectContinuePath(authorizeUrl)
    await navigate({ to: '/login', search: { redirect }, replace: true })
  }

  const check = useEffectEvent(() => {
    if (!authorizeUrl) return
    void isSessionMissing().then((isMissing) => {
      if (isMissing) void signInAgain()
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
