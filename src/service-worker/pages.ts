import type { WorkerMessage } from './messages'

declare const self: ServiceWorkerGlobalScope

/** Every open page of the application, also those that this worker doesn't control. */
const findPages = () => self.clients.matchAll({ type: 'window', includeUncontrolled: true })

export const findFocusedPage = async () => (await findPages()).find(({ focused }) => focused)

// oxlint-disable-next-line unicorn/require-post-message-target-origin -- a worker's pages are of its own origin
export const tellPage = (page: Client, message: WorkerMessage) => page.postMessage(message)

export async function tellEveryPage(message: WorkerMessage) {
  for (const page of await findPages()) tellPage(page, message)
}

/** Null for an address outside the application. */
export function findOwnAddress(address: string): URL | null {
  if (!URL.canParse(address, self.location.origin)) return null
  const url = new URL(address, self.location.origin)
  return url.origin === self.location.origin ? url : null
}

/** Brings a page to the front, best the one that shows the address already, or opens one. */
export async function openApplication(openUrl: string) {
  const target = findOwnAddress(openUrl)
  if (!target) return
  const pages = await findPages()
  const page = pages.find(({ url }) => new URL(url).pathname === target.pathname) ?? pages[0]
  if (page) {
    await page.focus().catch(() => {})
    tellPage(page, { type: 'pre-session-open', openUrl })
  } else {
    await self.clients.openWindow(openUrl)
  }
}
