// From what happens on call tabs to sessions of the application. Of a call, only its platform and its tab's id are used.
import {
  BROWSER_EXTENSION_PLATFORM_PARAM,
  BROWSER_EXTENSION_START_PARAM,
  BROWSER_EXTENSION_START_VALUE,
  EXTENSION_START_FLOW,
  EXTENSION_START_TRIGGER,
} from '@/services/browser-extension/constants'
import type { CallPlatform, ExtensionStartTrigger } from '@/services/browser-extension/types'
import type { ActiveCall } from '../../shared/messages'
import {
  callEnded,
  callStarted,
  findCallPlatformForTab,
  readCallSession,
  recordingBegan,
} from './active-call'
import { autoOpenForActiveAlert } from '../toolbar/alert-surface'
import { clearTrouble, forgetOpenedTrouble } from '../toolbar/alerts'
import { appLink } from '../app/app-link'
import { isSessionLive, isSessionRecording, isStarting, isStartingOnTab } from '../app/reported-sessions'
import { broadcastToApp, deliverToApp, postToTab } from '../app/app-tabs'
import { handCallToApp, readHandoffTab, readWaitingAppTab } from './call-handoff'
import { type CallTabStart, startSessionForCall } from './call-start'
import type { CallSignal } from './call-tracker'
import { logInfo } from '../log'
import { autoOpenPopupForCall } from '../toolbar/popup-launcher'
import { syncPresentation, syncTab } from '../toolbar/presentation'
import { focusTab, readTab } from '../tabs'
import { startRequestedFrom } from '../app/usage-events'

/** The session was paused or cut off. */
let isHalted = false

/** Signals come one at a time, each after the one before it has been dealt with. */
export const handleCallSignal = ({ type, platform }: CallSignal, tabId: number): Promise<void> =>
  type === 'call-started' ? callBegan({ platform, tabId }) : callFinished({ platform, tabId })

async function callBegan(call: ActiveCall): Promise<void> {
  const { activeCall } = await readCallSession()
  const isOnOtherCall = activeCall !== null && activeCall.tabId !== call.tabId
  // A session keeps the call that it records.
  if (isOnOtherCall && (isSessionLive() || isStarting())) {
    await syncPresentation()
    return
  }

  await callStarted(call)
  broadcastToApp({ type: 'call-started', platform: call.platform })
  await tellWaitingApp(call.platform)
  await syncPresentation()
  await openPopupOverCall(call.tabId)
}

async function callFinished({ platform, tabId }: ActiveCall): Promise<void> {
  const wasActive = await callEnded(tabId)
  // Also on a tab whose call nobody was told of, the icon started its recording until now.
  await syncPresentation([tabId])
  if (!wasActive) return
  const { activeCall } = await readCallSession()
  await tellWaitingApp(activeCall?.platform ?? null)
  broadcastToApp({ type: 'call-ended', platform })
}

async function tellWaitingApp(platform: CallPlatform | null): Promise<void> {
  const appTabId = await readWaitingAppTab()
  if (appTabId === null) return
  postToTab(appTabId, { type: 'awaiting-call-state', callDetected: platform !== null, platform })
}

/** A session keeps the popup away from the call, unless it waits for a click there. */
async function openPopupOverCall(tabId: number): Promise<void> {
  const sessionBlocksCallPopup = isSessionLive() && (await readHandoffTab()) === null
  await autoOpenPopupForCall(tabId, syncTab, sessionBlocksCallPopup)
}

/** A click on the icon, its shortcut, or the right-click item. */
export async function startFromTab(tabId: number | undefined, trigger: ExtensionStartTrigger): Promise<void> {
  if (tabId === undefined) return
  const platform = await findCallPlatformForTab(tabId)
  if (platform === null) return
  const call = { platform, tabId }
  const appTabId = await readHandoffTab()
  reportStartRequest(trigger, appTabId, platform)
  if (appTabId !== null && !isStartingOnTab(tabId) && (await handCallToApp(call, appTabId))) {
    logInfo(`icon click: Halvend was waiting, handing it the call (${platform})`)
    return
  }
  logInfo(`icon click: starting (${platform})`)
  await startSessionForCall(call)
}

/** A page that waits for a click on the call goes on waiting: this button starts on its own. */
export async function startSessionFromPopup(call: ActiveCall): Promise<CallTabStart> {
  reportStartRequest(EXTENSION_START_TRIGGER.POPUP_BUTTON, await readHandoffTab(), call.platform)
  return startSessionForCall(call)
}

function reportStartRequest(trigger: ExtensionStartTrigger, appTabId: number | null, platform: CallPlatform) {
  const flow = appTabId === null ? EXTENSION_START_FLOW.FROM_CALL : EXTENSION_START_FLOW.FROM_APP
  startRequestedFrom({ trigger, flow, platform })
}

/** Offers a session for the call, in front. False when there is no call that could have one. */
export async function offerSessionInApp(): Promise<boolean> {
  const { activeCall, capturedCall } = await readCallSession()
  if (!activeCall || isSessionLive() || capturedCall?.tabId === activeCall.tabId) return false
  const { platform } = activeCall
  await deliverToApp(
    { type: 'start-session-requested', platform, autoStart: false },
    appLink({
      [BROWSER_EXTENSION_START_PARAM]: BROWSER_EXTENSION_START_VALUE,
      [BROWSER_EXTENSION_PLATFORM_PARAM]: platform,
    }),
  )
  return true
}

export async function focusActiveCall(): Promise<boolean> {
  const { activeCall } = await readCallSession()
  const tab = activeCall && (await readTab(activeCall.tabId))
  if (!tab) return false
  return focusTab(tab).then(
    () => true,
    () => false,
  )
}

/** The page that waits for a click on the call asks for it. */
export async function showCallToWaitingApp(): Promise<void> {
  if (!(await focusActiveCall())) return
  const { activeCall } = await readCallSession()
  if (activeCall) await openPopupOverCall(activeCall.tabId)
}

/** A session began, ended, was paused or cut off, or goes on. */
export async function followSessionChange(): Promise<void> {
  const recordsAgain = isHalted && isSessionRecording()
  isHalted = isSessionLive() && !isSessionRecording()
  if (recordsAgain || !isSessionLive()) clearTrouble()
  if (!isSessionLive()) forgetOpenedTrouble()
  if (isSessionRecording()) await recordingBegan()
  await syncPresentation()
  await autoOpenForActiveAlert()
}
