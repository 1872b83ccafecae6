import type { Page } from '@playwright/test'
import type { AppMessage, BackgroundStartOutcome } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type { WebRequest } from '@/services/browser-extension/messages/web-requests'
import { EXTENSION_ID } from './kept-browser.ts'

type Setup = {
  /** How the page answers when the extension asks for a start. Without one it never answers. */
  startOutcome?: BackgroundStartOutcome
}

/** A page at the application's address that says to the extension what the test wants, and keeps what it hears. */
export async function openAppPage(from: Page, setup: Setup = {}) {
  const page = await from.context().newPage()
  await page.goto('/version.json')
  const link = await page.evaluateHandle(connect, [EXTENSION_ID, setup] as const)
  await link.evaluate(({ say }) =>
    say({ type: 'app-hello', features: ['background-start', 'background-end', 'instant-session'] }),
  )
  const heard = () => link.evaluate(({ heard }) => heard)
  return {
    page,
    heard,
    /** Of calls and sessions: without how the extension is set up and used, which comes at any moment. */
    told: async () => (await heard()).filter(({ type }) => !type.startsWith('extension-')),
    say: (message: AppMessage) => link.evaluate(({ say }, said) => say(said), message),
    ask: (request: WebRequest) =>
      page.evaluate(([id, asked]) => chrome.runtime.sendMessage(id, asked), [EXTENSION_ID, request] as const),
    leave: () => page.close(),
  }
}

/** Runs in the page. */
function connect([id, { startOutcome }]: readonly [string, Setup]) {
  const port = chrome.runtime.connect(id)
  const heard: ExtensionPush[] = []
  const say = (message: AppMessage) => port.postMessage(message)
  port.onMessage.addListener((push: ExtensionPush) => {
    heard.push(push)
    if (
      startOutcome &&
      (push.type === 'start-session-in-background' || push.type === 'start-instant-session')
    ) {
      say({ type: 'background-start-result', requestId: push.requestId, outcome: startOutcome })
    }
  })
  return { heard, say }
}
