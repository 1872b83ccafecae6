// Sessions without a call, started from the popup. One that needs the call, or a page, opens the application in front.
import {
  APP_FEATURE,
  BROWSER_EXTENSION_INSTANT_SESSION_VALUE,
  BROWSER_EXTENSION_START_PARAM,
  BROWSER_EXTENSION_VISIT_TYPE_PARAM,
  INSTANT_SESSION_TYPE,
} from '@/services/browser-extension/constants'
import type { InstantSessionType } from '@/services/browser-extension/types'
import { isAskedInFront } from '../../shared/asked-in-front'
import type { PopupActionResponse } from '../../shared/messages'
import { startInstantSessionInBackground } from './background-sessions'
import { appLink } from './app-link'
import { isStarting, obstacleToStart } from './reported-sessions'
import { appSupports, isAppTabConnected } from './app-ports'
import { findAppTab, openAppTab, postToAppTab } from './app-tabs'
import { logInfo } from '../log'
import { whileStartingOn } from '../toolbar/starting-tab'

export async function startInstantSession(visitType: InstantSessionType): Promise<PopupActionResponse> {
  const appTabId = await readConnectedAppTab()
  // Nothing waits between this question and the mark of the start, so a second press gets no for an answer.
  const obstacle = obstacleToStart(isStarting())
  if (obstacle) return { ok: false, failure: obstacle }
  if (appTabId === null || visitType === INSTANT_SESSION_TYPE.TELEHEALTH) return startInFront(visitType)

  const outcome = await whileStartingOn(appTabId, () => startInstantSessionInBackground(visitType))
  if (outcome === null) return startInFront(visitType)
  if (outcome.status === 'started') return { ok: true }
  if (isAskedInFront(outcome.reason)) await startInFront(visitType)
  return { ok: false, failure: outcome.reason }
}

async function startInFront(visitType: InstantSessionType): Promise<PopupActionResponse> {
  if (!(await postToAppTab({ type: 'start-instant-session-in-app', visitType }))) {
    logInfo('instant session: no Halvend tab connected, opening one')
    await openAppTab(
      appLink({
        [BROWSER_EXTENSION_START_PARAM]: BROWSER_EXTENSION_INSTANT_SESSION_VALUE,
        [BROWSER_EXTENSION_VISIT_TYPE_PARAM]: visitType,
      }),
    )
  }
  return { ok: true }
}

/** False while the application is open in an older version, whose page could only refuse the start. */
export async function canStartInstantSession(): Promise<boolean> {
  const appTabId = await readConnectedAppTab()
  return appTabId === null || appSupports(appTabId, APP_FEATURE.INSTANT_SESSION)
}

async function readConnectedAppTab(): Promise<number | null> {
  const tabId = (await findAppTab())?.id
  return tabId !== undefined && isAppTabConnected(tabId) ? tabId : null
}
