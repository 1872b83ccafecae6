import type { Page } from '@playwright/test'
import type { AppMessage } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type { WebRequest } from '@/services/browser-extension/messages/web-requests'
import { EXTENSION_ID } from './fixtures.ts'

/** A page at the application's address that says to the extension what the test wants, and keeps what it hears. */
export async function openAppPage(from: Page) {
  const page = await from.context().newPage()
  await page.goto('/site/terms')
  const link = await page.evaluateHandle((id) => {
    const port = chrome.runtime.connect(id)
    const heard: ExtensionPush[] = []
    port.onMessage.addListener((push: ExtensionPush) => void heard.push(push))
    return { heard, say: (message: AppMessage) => port.postMessage(message) }
  }, EXTENSION_ID)
  await link.evaluate(({ say }) =>
    say({ type: 'app-hello', features: ['background-start', 'background-end'] }),
  )
  return {
    heard: () => link.evaluate(({ heard }) => heard),
    say: (message: AppMessage) => link.evaluate(({ say }, said) => say(said), message),
    ask: (request: WebRequest) =>
      page.evaluate(([id, asked]) => chrome.runtime.sendMessage(id, asked), [EXTENSION_ID, request] as const),
    leave: () => page.close(),
  }
}
