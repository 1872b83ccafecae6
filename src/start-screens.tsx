import { QueryClientProvider } from '@tanstack/react-query'
import { RouterProvider } from '@tanstack/react-router'
import { Fragment } from 'react'
import { createRoot, type RootOptions } from 'react-dom/client'
import { Toaster } from '@/components/kit/overlays/toaster'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { env } from '@/config/environment/env'
import { captureScreenError, isErrorReportingEnabled } from '@/config/monitoring'
import { queryClient } from '@/config/queries/query-client'
import { I18nProvider } from '@/i18n'
import { ForeignDesktopHostScreen } from '@/routes/-components/foreign-desktop-host-screen'
import { loadScreens, loadScreensAhead } from '@/routes/load-screens'
import { router } from '@/routes/router'
import { reportDesktopLaunch } from '@/services/analytics'
import { clearSignedIn, getAuthStoreState, markSignedIn, setAccessToken } from '@/services/auth'
import { afterFirstPaint } from '@/utils/drawing/after-first-paint'
import { getOverlayWindow, IS_DESKTOP_APP } from '@/utils/client-environment'

/** Reads the desktop application's session first, so that the guards know from the start who is signed in. */
export async function startScreens() {
  const Watch = await loadRenderProfile()
  const isForeignHost = IS_DESKTOP_APP && !desktopBridge()?.getAuthToken
  if (IS_DESKTOP_APP && !isForeignHost) {
    void reportDesktopLaunch()
    await readStoredSession()
  }
  const Screens = isForeignHost ? ForeignDesktopHostScreen : await loadWindow()

  const element = document.getElementById('root')
  if (!element || element.hasChildNodes()) return
  createRoot(element, getRootErrorHooks()).render(
    <Watch>
      <I18nProvider>
        <Screens />
      </I18nProvider>
    </Watch>,
  )
}

async function loadWindow() {
  const overlay = getOverlayWindow()
  if (overlay) return (await import('./overlay-screens')).OVERLAY_SCREENS[overlay]
  // A session may turn out to have ended: what signing out takes down comes with the screens.
  if (getAuthStoreState().isAuthenticated || IS_DESKTOP_APP) await loadScreens().catch(() => {})
  else void afterFirstPaint().then(loadScreensAhead)
  return Pages
}

const Pages = () => (
  <QueryClientProvider client={queryClient}>
    <RouterProvider router={router} />
    <Toaster />
  </QueryClientProvider>
)

async function loadRenderProfile() {
  if (env.APP_ENV !== 'local' || !env.ENABLE_RENDER_SCAN) return Fragment
  const { RenderProfile } = await import('./render-profile')
  return RenderProfile
}

async function readStoredSession() {
  const token = await desktopBridge()
    ?.getAuthToken()
    .catch((error: unknown) => console.error('[main] Failed to load auth token:', error))
  if (token) {
    setAccessToken(token)
    markSignedIn()
  } else {
    // The last run was signed in, perhaps. A request without a token would count as an expired session, whose end
    // deletes a stored token that only could not be read this once.
    clearSignedIn()
  }
}

function getRootErrorHooks(): RootOptions {
  if (!isErrorReportingEnabled) return {}
  return {
    onUncaughtError: (error, info) => {
      console.warn('Uncaught error', error, info.componentStack)
      captureScreenError(error, info)
    },
    onCaughtError: captureScreenError,
    onRecoverableError: captureScreenError,
  }
}
