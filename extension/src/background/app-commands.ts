// What pages of the application are told without being brought forward, and how their answers find who asked.
import {
  BROWSER_EXTENSION_INSTALLED_PARAM,
  BROWSER_EXTENSION_INSTALLED_VALUE,
} from '@/services/browser-extension/constants'
import type { AppMessage } from '@/services/browser-extension/messages/app-messages'
import { appLink } from './app-link'
import { focusAppTab, postToConnectedApps, postToTab, waitForApp } from './app-transport'
import { readExtensionState } from './extension-state'

const INSTALL_HANDOFF_WAIT_MS = 5_000

export type AppCommandResult = Extract<
  AppMessage,
  { type: 'background-start-result' | 'background-end-result' }
>

/** Who waits, by the id of the command. In memory: of a worker that was stopped nobody waits any more. */
const waiting = new Map<string, (result: AppCommandResult) => void>()

/**
 * Waits before the command is posted, so that no answer comes too early. `read` gives undefined for the answer to
 * another kind of command. After the time limit, or a cancel, the answer is null.
 */
export function awaitAppAnswer<Answer>(
  read: (result: AppCommandResult) => Answer | undefined,
  timeoutMs: number,
) {
  const requestId = crypto.randomUUID()
  let settle: (answer: Answer | null) => void = () => undefined
  const answer = new Promise<Answer | null>((resolve) => {
    const timer = setTimeout(() => settle(null), timeoutMs)
    settle = (value) => {
      clearTimeout(timer)
      waiting.delete(requestId)
      resolve(value)
    }
  })
  waiting.set(requestId, (result) => {
    const value = read(result)
    if (value !== undefined) settle(value)
  })
  return { requestId, answer, cancel: () => settle(null) }
}

export function settleAppCommand(result: AppCommandResult): void {
  waiting.get(result.requestId)?.(result)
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
    const url = appLink({ [BROWSER_EXTENSION_INSTALLED_PARAM]: BROWSER_EXTENSION_INSTALLED_VALUE })
    await chrome.tabs.create({ url })
    return
  }
  postToTab(tabId, { type: 'extension-installed' })
  await focusAppTab()
}
