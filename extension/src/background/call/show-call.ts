import { obstacleToStart } from '../app/reported-sessions'
import { focusTab, readTab } from '../tabs'
import { autoOpenPopupForCall } from '../toolbar/popup-launcher'
import { readCallSession } from './active-call'
import { readHandoffTab } from './call-handoff'

/** A session keeps the popup away from the call, unless it waits for a click there. */
export async function openPopupOverCall(tabId: number): Promise<void> {
  const sessionBlocksCallPopup = obstacleToStart() !== null && (await readHandoffTab()) === null
  await autoOpenPopupForCall(tabId, sessionBlocksCallPopup)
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
