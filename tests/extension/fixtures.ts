import { mkdtempSync, rmSync } from 'node:fs'
import { resolve } from 'node:path'
import type { JSHandle, Page, Worker } from '@playwright/test'
import { buildExtension } from '../../extension/build/build-extension.ts'
import { expect, test as base, prepareDevice } from '../fixtures.ts'
import { EXTENSION_ID, KeptBrowser } from './kept-browser.ts'

export type Extension = {
  /** The extension's service worker, with all that its platform offers. */
  worker: Worker
  /**
   * Comes to the page and clicks the toolbar button, as soon as a click starts at once there. On several pages one after
   * the other, whatever the first click has changed.
   */
  clickToolbarButton: (...pages: Page[]) => Promise<void>
  /** The popup, as a page of its own. It asks for the tab that was in front. */
  openPopup: () => Promise<Page>
  tabIdOf: (page: Page) => Promise<number>
  /** Until a page of the application has connected, a click on a call opens one in front. */
  waitForApp: () => Promise<void>
  /** As the browser does when the worker has been idle. The next event starts it anew. */
  stopWorker: () => Promise<void>
  /** Waits until the popup has opened by itself, and closes it as a click beside it would. */
  closePopup: () => Promise<void>
}

type WithExtension = {
  opened: Awaited<ReturnType<KeptBrowser['open']>>
  extension: Extension
  /** Opens an address of a call platform. What answers there is ours; the browser sees the real address. */
  openCall: (url: string) => Promise<Page>
}

/** Journeys in a browser that has the extension, built for the address of this worker's own services. */
export const test = base.extend<WithExtension, { extensionFolder: string; keptBrowser: KeptBrowser }>({
  extensionFolder: [
    async ({ services }, provide) => {
      const folder = mkdtempSync(resolve('.cache/extension-'))
      await buildExtension(folder, { appOrigin: services.world.origin })
      await provide(folder)
      rmSync(folder, { recursive: true, force: true })
    },
    { scope: 'worker' },
  ],
  keptBrowser: [
    async ({ headless, launchOptions: { env }, extensionFolder }, provide) => {
      const browser = new KeptBrowser(extensionFolder, { headless, env })
      await provide(browser)
      await browser.close()
    },
    { scope: 'worker' },
  ],
  opened: async ({ keptBrowser, baseURL, hasNews, asksForNotifications, explainsTabSharing }, provide) => {
    const opened = await keptBrowser.open(`${baseURL}`)
    await prepareDevice(opened.context, { hasNews, asksForNotifications, explainsTabSharing })
    await provide(opened)
    await keptBrowser.empty()
  },
  context: ({ opened }, provide) => provide(opened.context),
  page: ({ opened }, provide) => provide(opened.page),
  openCall: async ({ context, opened: { worker } }, provide) => {
    await context.route(/^https:/, (route) =>
      route.fulfill({ contentType: 'text/html', body: '<!doctype html><title>Call</title><h1>A call</h1>' }),
    )
    await provide(async (url) => {
      const page = await context.newPage()
      // Whoever joins a call has clicked there: only then the browser lets it be heard.
      page.on('domcontentloaded', () => void page.evaluate(() => {}).catch(() => {}))
      await page.goto(url)
      const isSeen = () =>
        worker.evaluate(async () => {
          const [tab] = await chrome.tabs.query({ active: true })
          const { seenCallTabId } = await chrome.storage.session.get('seenCallTabId')
          return seenCallTabId === tab?.id
        })
      await expect.poll(isSeen, 'the extension sees who is in the call before they leave its tab').toBe(true)
      return page
    })
  },
  extension: async ({ context, opened: { worker, inspector } }, provide) => {
    const tabIdOf = async (page: Page) => {
      const id = await worker.evaluate(
        async (url) => (await chrome.tabs.query({})).find((tab) => tab.url === url)?.id,
        page.url(),
      )
      if (id === undefined) throw new Error(`No tab shows ${page.url()}.`)
      return id
    }
    const openPopup = async () => {
      const popup = await context.newPage()
      await popup.goto(`chrome-extension://${EXTENSION_ID}/popup.html`)
      return popup
    }
    await provide({
      worker,
      tabIdOf,
      clickToolbarButton: async (...pages) => {
        const tabIds = await Promise.all(pages.map(tabIdOf))
        let icon: JSHandle<Awaited<ReturnType<typeof holdIcon>>> | undefined
        const startsAtOnce = async () => {
          icon = await worker.evaluateHandle(holdIcon, tabIds)
          return icon.evaluate((release) => release !== null)
        }
        await expect.poll(startsAtOnce, 'a click starts at once, without a popup').toBe(true)
        for (const page of pages) {
          await page.bringToFront()
          const { targetInfos } = await inspector.send('Target.getTargets', { filter: [{ type: 'tab' }] })
          const tab = targetInfos.find(({ url }) => url === page.url())
          await inspector.send('Extensions.triggerAction', { id: EXTENSION_ID, targetId: `${tab?.targetId}` })
        }
        await icon?.evaluate((release) => release?.())
      },
      stopWorker: async () => {
        const [page = await context.newPage()] = context.pages()
        const session = await context.newCDPSession(page)
        await session.send('ServiceWorker.enable')
        await session.send('ServiceWorker.stopAllWorkers')
      },
      closePopup: async () => {
        const [page = await context.newPage()] = context.pages()
        const browser = await context.newCDPSession(page)
        const findPopup = async () => {
          const { targetInfos } = await browser.send('Target.getTargets')
          return targetInfos.find(({ url }) => url.includes('/popup.html'))?.targetId
        }
        await expect.poll(findPopup, 'the popup opens').toBeDefined()
        await browser.send('Target.closeTarget', { targetId: `${await findPopup()}` })
        const isOver = () =>
          worker.evaluate(async () => {
            const popups = await chrome.runtime.getContexts({ contextTypes: ['POPUP'] })
            return popups.length === 0 && (await chrome.windows.getLastFocused()).focused
          })
        await expect.poll(isOver, 'the window has its focus back').toBe(true)
      },
      openPopup,
      waitForApp: async () => {
        const popup = await openPopup()
        const ask = () =>
          popup.evaluate(() => chrome.runtime.sendMessage({ type: 'popup-state', tabId: null }))
        await expect.poll(ask).toMatchObject({ appConnected: true })
        await popup.close()
      },
    })
  },
})

/**
 * Runs in the worker: what a click does in these tabs stays, until the answer is called. Null unless it starts at once in
 * each. Otherwise a popup that is about to open by itself would take the click.
 */
async function holdIcon(tabIds: number[]) {
  const { setPopup } = chrome.action
  const held: (() => void)[] = []
  const hold = (change: chrome.action.PopupDetails) =>
    new Promise<void>((resolve) => held.push(() => resolve(setPopup(change))))
  const release = () => {
    Object.assign(chrome.action, { setPopup })
    for (const go of held) go()
  }
  Object.assign(chrome.action, { setPopup: hold })
  const popups = await Promise.all(tabIds.map((tabId) => chrome.action.getPopup({ tabId })))
  if (popups.every((popup) => popup === '')) return release
  release()
  return null
}

export { expect }
