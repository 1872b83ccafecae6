import { useEffect, useEffectEvent } from 'react'
import { getAuthStoreState, useAuthStore } from '@/services/auth'

// A consent flow of the desktop application ends in the system browser. The shell hands its one-time grant to
// the main window, which claims it for the signed-in user.

type Listen<Grant> = (callback: (grant: Grant) => void) => () => void

/** Claims each grant once, as soon as this window has its access token. */
function claimGrants<Grant>(
  listen: Listen<Grant>,
  idOf: (grant: Grant) => string,
  claim: (grant: Grant) => void,
) {
  const seen = new Set<string>()
  let waiting: Grant[] = []

  const claimWaiting = () => {
    if (getAuthStoreState().accessToken === null) return
    const ready = waiting
    waiting = []
    for (const grant of ready) claim(grant)
  }

  const stopListening = listen((grant) => {
    if (seen.has(idOf(grant))) return
    seen.add(idOf(grant))
    waiting.push(grant)
    claimWaiting()
  })
  const stopWaiting = useAuthStore.subscribe(claimWaiting)
  return () => {
    stopListening()
    stopWaiting()
  }
}

/** Without `listen` there is nothing to claim: a browser, or a feature that is switched off. */
export function useDesktopClaims<Grant>(
  listen: Listen<Grant> | undefined,
  idOf: (grant: Grant) => string,
  claim: (grant: Grant) => void,
) {
  const onGrant = useEffectEvent(claim)
  useEffect(() => listen && claimGrants(listen, idOf, (grant) => onGrant(grant)), [listen, idOf])
}
