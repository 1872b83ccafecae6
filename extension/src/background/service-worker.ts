import { BROWSER_EXTENSION_UNINSTALL_FEEDBACK_URL } from '@/services/browser-extension/constants'
import { webRequestSchema } from '@/services/browser-extension/messages/web-requests'
import { isCallCardRequest, isCallOutputChange, isPopupRequest } from '../shared/messages'
import { POPUP_PORT_NAME } from '../shared/popup-urls'
import { shareExtensionState, welcomeAfterInstall } from './app/commands'
import { connectApp } from './app/connection'
import { onSessionChange } from './app/reported-sessions'
import { forgetCapturedCall } from './call/active-call'
import { scanTabsForCalls, watchTabsForCalls } from './call/call-detection'
import { followClinician } from './call/follow-clinician'
import { callOutputChanged } from './call/call-output'
import { startFromTab } from './call/start-requests'
import { followSessionChange } from './follow-session'
import { createRecordCallMenu, isRecordCallClick } from './toolbar/context-menu'
import { popupClosed, popupOpened } from './toolbar/popup-launcher'
import { handlePopupRequest } from './toolbar/popup-requests'
import { answerCallCard, reopenPopupOnCallTab, syncPresentation } from './toolbar/presentation'
import { popupGone } from './app/usage-events'
import { handleWebRequest } from './app/web-requests'

// What happens in the browser, and who takes care of it. All listeners stand before anything waits, so that the event
// that woke the worker finds its own. Whatever fails fails alone: the next event draws anew.

watchTabsForCalls()
const callsKnown = scanTabsForCalls().catch(() => undefined)
attempt(syncPresentation)
onSessionChange(() => attempt(followSessionChange))

chrome.action.onClicked.addListener((tab) => attempt(() => startFromTab(tab.id, 'toolbar')))
chrome.contextMenus.onClicked.addListener(({ menuItemId }, tab) => {
  if (tab && isRecordCallClick(menuItemId)) attempt(() => startFromTab(tab.id, 'context_menu'))
})

chrome.tabs.onActivated.addListener(({ windowId }) => {
  attempt(syncPresentation)
  attempt(() => callsKnown.then(followClinician))
  attempt(() => reopenPopupOnCallTab(windowId))
})
chrome.windows.onFocusChanged.addListener((windowId) => {
  attempt(syncPresentation)
  if (windowId === chrome.windows.WINDOW_ID_NONE) return
  attempt(() => callsKnown.then(followClinician))
  attempt(() => reopenPopupOnCallTab(windowId))
})
// A tab that loads a page forgets what a click does there.
chrome.tabs.onUpdated.addListener((_tabId, { status }) => {
  if (status === 'complete') attempt(syncPresentation)
})

chrome.runtime.onInstalled.addListener(({ reason }) => {
  attempt(createRecordCallMenu)
  attempt(() => chrome.runtime.setUninstallURL(BROWSER_EXTENSION_UNINSTALL_FEEDBACK_URL))
  if (reason === 'install') attempt(welcomeAfterInstall)
})
// Also has the browser start this worker when it starts itself, for the calls in tabs that it opens again.
chrome.runtime.onStartup.addListener(() => attempt(forgetCapturedCall))
// Only newer browsers tell of a changed pin.
chrome.action.onUserSettingsChanged?.addListener(() => {
  attempt(shareExtensionState)
  attempt(syncPresentation)
})

chrome.runtime.onConnect.addListener((port) => {
  if (port.name !== POPUP_PORT_NAME || !isOwnPage(port.sender)) return
  popupOpened(port)
  attempt(syncPresentation)
  port.onDisconnect.addListener(() => {
    popupClosed(port)
    popupGone()
    attempt(syncPresentation)
  })
})
chrome.runtime.onConnectExternal.addListener((port) => attempt(() => connectApp(port)))

chrome.runtime.onMessageExternal.addListener((received, sender, answer) => {
  const { data: request } = webRequestSchema.safeParse(received)
  return !!request && answerLater(handleWebRequest(request, sender.tab?.id), answer)
})
chrome.runtime.onMessage.addListener((received, sender, answer) => {
  if (sender.id !== chrome.runtime.id) return false
  if (isCallOutputChange(received)) {
    attempt(() => callOutputChanged(received.output, sender.tab?.id))
    return false
  }
  if (isCallCardRequest(received) && sender.tab?.id !== undefined) {
    return answerLater(answerCallCard(received, sender.tab.id), answer)
  }
  return isOwnPage(sender) && isPopupRequest(received) && answerLater(handlePopupRequest(received), answer)
})

/** A call's page, where our script runs too, must not learn who is next or end a session. */
function isOwnPage(sender: chrome.runtime.MessageSender | undefined): boolean {
  return !sender?.tab || !!sender.url?.startsWith(chrome.runtime.getURL(''))
}

/** A request that fails gets an empty answer at once. */
function answerLater(result: Promise<unknown>, answer: (result?: unknown) => void): true {
  void result.then(answer, () => answer())
  return true
}

function attempt(task: () => unknown): void {
  void (async () => task())().catch(() => undefined)
}
