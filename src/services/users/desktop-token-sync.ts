import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { clearAccessToken, setAccessToken } from '@/services/auth'
import type { DesktopBridge } from '@desktop/bridge'

type Shell = Pick<DesktopBridge, 'getAuthToken' | 'onAuthStateChange'>
type Page = { setAccessToken: (token: string) => void; clearAccessToken: () => void }

/**
 * Keeps this window's token in step with the one that the shell stores, and so with the other windows. Only a
 * sign-out drops a token: when the shell could not store one, the window that signed in goes on with its own.
 */
export function syncAccessToken(shell: Shell, page: Page): () => void {
  let newestRead = 0

  const readStoredToken = async () => {
    newestRead += 1
    const read = newestRead
    const token = await shell.getAuthToken().catch(() => null)
    if (token !== null && read === newestRead) page.setAccessToken(token)
  }
  const forgetPendingRead = () => {
    newestRead += 1
  }

  const unsubscribe = shell.onAuthStateChange((isSignedIn) => {
    if (isSignedIn) {
      void readStoredToken()
    } else {
      forgetPendingRead()
      page.clearAccessToken()
    }
  })
  void readStoredToken()

  return () => {
    forgetPendingRead()
    unsubscribe()
  }
}

/** Runs once in every window of the desktop application. */
export const useDesktopAuthTokenSync = () =>
  useEffect(() => {
    const shell = desktopBridge()
    return shell && syncAccessToken(shell, { setAccessToken, clearAccessToken })
  }, [])
