// Starts a session for the call on a tab, in a page of the application that stays in the background.
import { BACKGROUND_START_FAILURE, EXTENSION_ANALYTICS_EVENT } from '@/services/browser-extension/constants'
import type { BackgroundStartFailure } from '@/services/browser-extension/types'
import { isAskedInFront } from '../../shared/asked-in-front'
import type { ActiveCall } from '../../shared/messages'
import { startFailed, startRequested } from './active-call'
import { trackEvent } from '../app/analytics'
import { startInBackground } from '../app/background-sessions'
import { callStartLink } from '../app/app-link'
import { isCallStarting, obstacleToStart } from '../app/reported-sessions'
import { deliverToApp } from '../app/app-tabs'
import { showPopupForTab } from '../toolbar/popup-launcher'
import { syncPresentation } from '../toolbar/presentation'
import { whileStartingOn } from '../toolbar/starting-tab'

export type CallTabStart = { ok: true } | { ok: false; failure: BackgroundStartFailure }

export async function startSessionForCall(call: ActiveCall): Promise<CallTabStart> {
  const obstacle = obstacleToStart(isCallStarting())
  if (obstacle) {
    await showPopupForTab(call.tabId)
    return { ok: false, failure: obstacle }
  }
  const outcome = await whileStartingOn(call.tabId, async () => {
    await startRequested(call)
    return startInBackground(call.platform)
  })
  if (outcome === null) return startInFront(call)
  if (outcome.status === 'failed') return takeFailure(call, outcome.reason)
  await showPopupForTab(call.tabId)
  return { ok: true }
}

/** No page could be asked: one is opened, and starts the session once it has connected. */
async function startInFront({ platform }: ActiveCall): Promise<CallTabStart> {
  const request = { type: 'start-session-requested', platform, autoStart: true } as const
  const { opened } = await deliverToApp(request, callStartLink(platform))
  if (opened) trackEvent({ event: EXTENSION_ANALYTICS_EVENT.APP_OPENED, platform })
  return { ok: true }
}

async function takeFailure(call: ActiveCall, reason: BackgroundStartFailure): Promise<CallTabStart> {
  const { platform, tabId } = call
  trackEvent({ event: EXTENSION_ANALYTICS_EVENT.START_FAILED, reason, platform })
  if (isAskedInFront(reason)) {
    await deliverToApp({ type: 'continue-session-in-app', platform })
  } else {
    // That one shows by itself, for as long as it lasts.
    if (reason !== BACKGROUND_START_FAILURE.MAY_NOT_RECORD) await startFailed(tabId, reason)
    void showFailure(tabId)
  }
  return { ok: false, failure: reason }
}

/** The icon first: with the failure drawn, a click opens the popup, also where the browser cannot open it by itself. */
async function showFailure(tabId: number): Promise<void> {
  try {
    await syncPresentation()
    await showPopupForTab(tabId)
  } catch {
    // The failure is stored: the next drawing shows it.
  }
}
