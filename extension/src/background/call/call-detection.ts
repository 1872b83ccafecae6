import {
  callMoved,
  callRoomStore,
  capturedTabClosed,
  findCallPlatformForTab,
  readCallSession,
} from './active-call'
import { createCallTracker } from './call-tracker'
import { followClinician, handleCallSignal } from './follow-clinician'
import { seenRooms } from './seen-rooms'
import { assumeTabWasHeard, forgetTabSound, isTabHeard, tabSoundChanged } from './tab-sound'

const tracker = createCallTracker({
  onMoved: callMoved,
  onSignal: handleCallSignal,
  store: callRoomStore,
  isHeard: isTabHeard,
  seenRooms,
})

export function watchTabsForCalls(): void {
  chrome.tabs.onUpdated.addListener((id, { url, audible }, { incognito }) => {
    if (url !== undefined) void tracker.observe({ id, incognito, url })
    if (audible !== undefined) void followSound(id, audible).catch(() => undefined)
  })
  chrome.tabs.onRemoved.addListener((tabId) => {
    void tracker.forget(tabId)
    forgetTabSound(tabId)
    void capturedTabClosed(tabId).catch(() => undefined)
  })
  chrome.tabs.onReplaced.addListener((newTabId, oldTabId) => {
    void followReplacedTab(newTabId, oldTabId).catch(() => undefined)
  })
}

async function followSound(tabId: number, isHeard: boolean) {
  tabSoundChanged(tabId, isHeard)
  await tracker.listen(tabId, isHeard)
  if (await findCallPlatformForTab(tabId)) await followClinician()
}

async function followReplacedTab(newTabId: number, oldTabId: number) {
  await tracker.replace(newTabId, oldTabId)
  await tracker.observe(await chrome.tabs.get(newTabId))
}

/** For a worker that has just started. */
export async function scanTabsForCalls(): Promise<void> {
  const { capturedCall } = await readCallSession()
  if (capturedCall) assumeTabWasHeard(capturedCall.tabId)
  await tracker.reconcile(() => chrome.tabs.query({}))
}
