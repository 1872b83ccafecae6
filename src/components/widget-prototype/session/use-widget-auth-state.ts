import { useEffect, useState } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { useIsAuthenticated } from '@/services/auth'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

/** Whether somebody is signed in to the desktop application; null until the shell has answered. */
export function useWidgetAuthState(): boolean | null {
  const [isSignedIn, setIsSignedIn] = useState<boolean | null>(null)
  const isSignedInToPage = useIsAuthenticated()

  useEffect(() => {
    const shell = desktopBridge()
    if (!shell) return undefined
    // A change that arrives before the first answer is newer than it.
    let isAnswered = false
    const answer = (isSignedInNow: boolean) => {
      isAnswered = true
      setIsSignedIn(isSignedInNow)
    }
    const unsubscribe = shell.onAuthStateChange(answer)
    void shell.getAuthState().then((isSignedInNow) => !isAnswered && answer(isSignedInNow))
    return () => {
      isAnswered = true
      unsubscribe()
    }
  }, [])

  return IS_DESKTOP_APP ? isSignedIn : isSignedInToPage
}
