// What pages of the application are told without being brought forward, and how their answers find who asked.
import {
  BROWSER_EXTENSION_INSTALLED_PARAM,
  BROWSER_EXTENSION_INSTALLED_VALUE,
} from '@/services/browser-extension/constants'
import type { AppMessage } from '@/services/browser-extension/messages/app-messages'
import { appLink } from './app-link'
import { postToConnectedApps, postToTab } from './app-ports'
import { focusAppTab, openAppTab, waitForApp } from './app-tabs'
import { readExtensionState } from '../toolbar/extension-state'

const INSTALL_HANDOFF_WAIT_MS = 5_000

export type AppCommandResult = Extract<
  AppMessage,
  { type: 'background-start-result' | 'background-end-result' }
>

interface Waiter {
  appTabId: number
  take: (result: AppCommandResult) => void
  giveUp: () => void
}

/** By the id of the command. In memory: of a worker that was stopped nobody waits any more. */
const waiters = new Map<string, Waiter>()

/**
 * Waits before the command is posted, so that no answer comes too early. `read` gives undefined for the answer to
 * another kind of command. The answer is null after the time limit, or when the page goes without one.
 */
export function awaitAppAnswer<Answer>(
  appTabId: number,
  read: (result: AppCommandResult) => Answer | undefined,
  timeoutMs: number,
) {
  const requestId = crypto.randomUUID()
  const answer = new Promise<Answer | null>((resolve) => {
    const settle = (value: Answer | null) => {
      clearTimeout(timer)
      waiters.delete(requestId)
      resolve(value)
    }
    const giveUp = () => settle(null)
    const timer = setTimeout(giveUp, timeoutMs)
    const take = (result: AppCommandResult) => {
      const value = read(result)
      if (value !== undefined) settle(value)
    }
    waiters.set(requestId, { appTabId, take, giveUp })
  })
  return { requestId, answer }
}

export function settleAppCommand(result: AppCommandResult): void {
  waiters.get(result.requestId)?.take(result)
}

/** The page was closed or left: no answer will come. */
export function forgetAppCommands(appTabId: number): void {
  for (const waiter of waiters.values()) if (waiter.appTabId === appTabId) waiter.giveUp()
}

/** Tells every page whether the icon is pinned, and its shortcut. */
export async function shareExtensionState(): Promise<void> {
  postToConnectedApps({ type: 'extension-state', ...(await readExtensionState()) })
}

/** Tells it to a page that has just connected. */
export async function greetApp(tabId: number): Promise<void> {
  postToTab(tabId, { type: 'extension-state', ...(await readExtensionState()) })
}

/** After a first install, the page that sent the clinician to the store goes on; without one, a page opens. */
export async function welcomeAfterInstall(): Promise<void> {
  const tabId = await waitForApp(INSTALL_HANDOFF_WAIT_MS)
  if (tabId === null) {
    await openAppTab(appLink({ [BROWSER_EXTENSION_INSTALLED_PARAM]: BROWSER_EXTENSION_INSTALLED_VALUE }))
    return
  }
  postToTab(tabId, { type: 'extension-installed' })
  await focusAppTab()
}
