import { callMoved, callRoomStore, capturedTabClosed } from './active-call'
import { handleCallSignal } from './call-signals'
import { createCallTracker } from './call-tracker'

const tracker = createCallTracker({ onMoved: callMoved, onSignal: handleCallSignal, store: callRoomStore })

export function watchTabsForCalls(): void {
  chrome.tabs.onUpdated.addListener((id, { url }, { incognito }) => {
    if (url !== undefined) void tracker.observe({ id, incognito, url })
  })
  chrome.tabs.onRemoved.addListener((tabId) => {
    void tracker.forget(tabId)
    void capturedTabClosed(tabId).catch(() => undefined)
  })
  chrome.tabs.onReplaced.addListener((newTabId, oldTabId) => {
    void followReplacedTab(newTabId, oldTabId).catch(() => undefined)
  })
}

async function followReplacedTab(newTabId: number, oldTabId: number) {
  await tracker.replace(newTabId, oldTabId)
  await tracker.observe(await chrome.tabs.get(newTabId))
}

export const scanTabsForCalls = () => tracker.reconcile(() => chrome.tabs.query({}))
