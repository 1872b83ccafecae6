import { callMoved, callRoomStore, capturedTabClosed, findRecordedCall } from './active-call'
import { callTabs } from './call-tab'
import { createCallTracker } from './call-tracker'
import { followClinician, handleCallSignal } from './follow-clinician'
import { recallLastCall } from './session-call'

const tracker = createCallTracker({
  onMoved: callMoved,
  onSignal: handleCallSignal,
  store: callRoomStore,
  callTabs,
})

export function watchTabsForCalls(): void {
  chrome.tabs.onUpdated.addListener((id, { url, audible }, tab) => {
    if (url !== undefined) void tracker.observe({ ...tab, id, url })
    if (audible !== undefined) void followSound(id, audible).catch(() => undefined)
  })
  chrome.tabs.onRemoved.addListener((tabId) => {
    void tracker.forget(tabId)
    void capturedTabClosed(tabId).catch(() => undefined)
  })
  chrome.tabs.onReplaced.addListener((newTabId, oldTabId) => {
    void followReplacedTab(newTabId, oldTabId).catch(() => undefined)
  })
}

async function followSound(tabId: number, isHeard: boolean) {
  await tracker.listen(tabId, isHeard)
  if (callTabs.get(tabId)?.isInCall) await followClinician()
}

async function followReplacedTab(newTabId: number, oldTabId: number) {
  await tracker.replace(newTabId, oldTabId)
  await tracker.observe(await chrome.tabs.get(newTabId))
}

/** For a worker that has just started. */
export async function scanTabsForCalls(): Promise<void> {
  await findRecordedCall()
  await tracker.reconcile(() => chrome.tabs.query({}))
  await recallLastCall()
}
