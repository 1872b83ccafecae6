// What happens to calls, told to the application and shown in the browser. A session keeps the call that it records:
// others are told of only when that one is over.
import type { CallPlatform } from '@/services/browser-extension/types'
import { isSessionLive, isStarting } from '../app/reported-sessions'
import { postToTab } from '../app/app-ports'
import { broadcastToApp } from '../app/app-tabs'
import { syncPresentation } from '../toolbar/presentation'
import { callEnded, callStarted, readCallSession } from './active-call'
import { readWaitingAppTab } from './call-handoff'
import { areDifferentRooms, type CallRoom } from './call-room'
import type { CallSignal } from './call-tracker'
import { openPopupOverCall } from './show-call'

/** The call that the live session was on, once it is over or has broken off. In memory, as rooms always are. */
let lostCall: { room: CallRoom; tabId: number } | null = null
/** Where another call began while that session was still live. */
let unofferedCallTabId: number | null = null

/** Signals come one at a time, each after the one before it has been dealt with. */
export const handleCallSignal = (signal: CallSignal, tabId: number): Promise<void> =>
  signal.type === 'call-started' ? callBegan(signal.room, tabId) : callFinished(signal, tabId)

async function callBegan(room: CallRoom, tabId: number): Promise<void> {
  const { platform } = room
  const { activeCall } = await readCallSession()
  const isOnOtherCall = activeCall !== null && activeCall.tabId !== tabId
  if (isOnOtherCall && (isStarting() || (isSessionLive() && !lostCall))) {
    await syncPresentation()
    return
  }

  const otherCall = lostCall !== null && areDifferentRooms(lostCall.room, room)
  await callStarted({ platform, tabId }, { isRecorded: isSessionLive() && !otherCall })
  broadcastToApp({ type: 'call-started', platform, ...(otherCall && { otherCall }) })
  if (otherCall) unofferedCallTabId = tabId
  else if (lostCall) {
    if (lostCall.tabId !== tabId) broadcastToApp({ type: 'call-tab-moved', platform })
    lostCall = null
  }
  await tellWaitingApp(platform)
  await syncPresentation()
  await openPopupOverCall(tabId)
}

async function callFinished(
  { room, goesOnInTab }: Extract<CallSignal, { type: 'call-ended' }>,
  tabId: number,
): Promise<void> {
  const wasActive = await callEnded(tabId, goesOnInTab)
  // Until now this tab's icon started a recording of the call, also of one that nobody was told of.
  await syncPresentation([tabId])
  if (!wasActive) return
  const { activeCall } = await readCallSession()
  await tellWaitingApp(activeCall?.platform ?? null)
  const { platform } = room
  if (goesOnInTab === null) {
    if (isSessionLive()) lostCall ??= { room, tabId }
    broadcastToApp({ type: 'call-ended', platform })
  } else if (!lostCall) broadcastToApp({ type: 'call-tab-moved', platform })
}

async function tellWaitingApp(platform: CallPlatform | null): Promise<void> {
  const appTabId = await readWaitingAppTab()
  if (appTabId === null) return
  postToTab(appTabId, { type: 'awaiting-call-state', callDetected: platform !== null, platform })
}

/** The next call may have begun before the session of the last one was over: now it can have its own. */
export async function sessionIsOver(): Promise<void> {
  const tabId = unofferedCallTabId
  lostCall = null
  unofferedCallTabId = null
  const { activeCall } = await readCallSession()
  if (tabId !== null && activeCall?.tabId === tabId) await openPopupOverCall(tabId)
}
