import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import { HALVEND_APP_URL } from '../../shared/config'
import {
  connectedAppTabs,
  isAppConnected,
  openAppPort,
  postToConnectedApps,
  postToTab,
  type AppInbox,
  type AppPort,
} from './app-ports'
import { liveTabs } from './reported-sessions'
import { deliverHeldPushes, holdPush } from './held-pushes'
import { parseAddress } from '../parse-address'
import { focusTab, readTab } from '../tabs'

// Which tab of the application hears something, and whether it comes forward for it.

/** The last page that connected or was opened, for when none is connected. */
const APP_TAB_KEY = 'appTabId'

let waiters: ((tabId: number) => void)[] = []

/** The page hears first what was held for it. Gives its tab, or null for a port that came from none. */
export function registerAppPort(port: AppPort, inbox: AppInbox): number | null {
  const tabId = openAppPort(port, inbox)
  if (tabId === null) return null
  void chrome.storage.session.set({ [APP_TAB_KEY]: tabId })
  deliverHeldPushes((push) => postToTab(tabId, push))
  for (const wake of waiters.splice(0)) wake(tabId)
  return tabId
}

/** The page that is connected, or the next one to connect. */
export async function waitForApp(longestMs: number): Promise<number | null> {
  const [connected] = connectedAppTabs()
  if (connected !== undefined) return connected
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      waiters = waiters.filter((waiter) => waiter !== wake)
      resolve(null)
    }, longestMs)
    const wake = (tabId: number) => {
      clearTimeout(timer)
      resolve(tabId)
    }
    waiters.push(wake)
  })
}

/** Of several pages the one whose session is live, so that it ends or shows there; else the one connected for longest. */
export async function findAppTab(): Promise<chrome.tabs.Tab | null> {
  const [connected] = [...liveTabs(), ...connectedAppTabs()]
  return connected === undefined ? findRememberedTab() : readTab(connected)
}

async function findRememberedTab(): Promise<chrome.tabs.Tab | null> {
  const { [APP_TAB_KEY]: tabId } = await chrome.storage.session.get(APP_TAB_KEY)
  const tab = typeof tabId === 'number' ? await readTab(tabId) : null
  if (tab && showsApp(tab)) return tab
  await chrome.storage.session.remove(APP_TAB_KEY)
  return findSleepingTab()
}

/** The browser puts tabs to sleep to save memory, and gives them another id. In front, they wake. */
async function findSleepingTab(): Promise<chrome.tabs.Tab | null> {
  const [tab = null] = await chrome.tabs.query({ url: `${HALVEND_APP_URL}/*`, discarded: true })
  return tab
}

const showsApp = ({ pendingUrl, url }: chrome.tabs.Tab) =>
  parseAddress(pendingUrl || url)?.origin === HALVEND_APP_URL

/** To every page; without one, to the next that connects. */
export function broadcastToApp(push: ExtensionPush): void {
  if (isAppConnected()) postToConnectedApps(push)
  else holdPush(push)
}

/** Brings the application forward with what it was told, and only then. */
export async function postToAppTab(push: ExtensionPush): Promise<boolean> {
  const tab = await findAppTab()
  if (tab?.id === undefined || !postToTab(tab.id, push)) return false
  await focusTab(tab)
  return true
}

export async function focusAppTab(): Promise<boolean> {
  const tab = await findAppTab()
  if (!tab) return false
  await focusTab(tab)
  return true
}

/** The application comes forward, or opens at the address, and hears it there. */
export async function deliverToApp(
  push: ExtensionPush,
  newTabUrl = HALVEND_APP_URL,
): Promise<{ opened: boolean }> {
  const tab = await findAppTab()
  if (tab?.id === undefined || !postToTab(tab.id, push)) holdPush(push)
  if (tab) await focusTab(tab)
  else await openAppTab(newTabUrl)
  return { opened: !tab }
}

/** Remembers the tab at once, so that a second click before its page has connected finds it. */
export async function openAppTab(url = HALVEND_APP_URL): Promise<void> {
  const { id } = await chrome.tabs.create({ url })
  await chrome.storage.session.set({ [APP_TAB_KEY]: id })
}
