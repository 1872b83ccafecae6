import { QueryClientProvider } from '@tanstack/react-query'
import { RouterProvider } from '@tanstack/react-router'
import { createRoot } from 'react-dom/client'
import { Toaster } from '@/components/kit/toaster'
import { desktopBridge } from '@/config/desktop-bridge'
import { captureScreenError, isErrorReportingEnabled } from '@/config/monitoring'
import { queryClient } from '@/config/query-client'
import { I18nProvider } from '@/i18n'
import { ForeignDesktopHostScreen } from '@/routes/-components/foreign-desktop-host-screen'
import { router } from '@/routes/router'
import { markSignedIn, setAccessToken } from '@/services/auth'
import { IS_DESKTOP_APP } from '@/utils/client-environment'

/** Reads the desktop application's session first, so that the guards know from the start who is signed in. */
export async function startScreens() {
  const isForeignHost = IS_DESKTOP_APP && !desktopBridge()?.getAuthToken
  if (IS_DESKTOP_APP && !isForeignHost) await readStoredSession()

  const element = document.getElementById('root')
  if (!element || element.hasChildNodes()) return
  createRoot(element, rootErrorHooks()).render(
    <I18nProvider>{isForeignHost ? <ForeignDesktopHostScreen /> : <Screens />}</I18nProvider>,
  )
}

const Screens = () => (
  <QueryClientProvider client={queryClient}>
    <RouterProvider router={router} />
    <Toaster />
  </QueryClientProvider>
)

async function readStoredSession() {
  try {
    const token = await desktopBridge()?.getAuthToken()
    if (!token) return
    setAccessToken(token)
    markSignedIn()
  } catch (error) {
    console.error('[main] Failed to load auth token:', error)
  }
}

const rootErrorHooks = () =>
  isErrorReportingEnabled
    ? {
        onUncaughtError: (error: unknown, info: React.ErrorInfo) => {
          console.warn('Uncaught error', error, info.componentStack)
          captureScreenError(error, info)
        },
        onCaughtError: captureScreenError,
        onRecoverableError: captureScreenError,
      }
    : {}
