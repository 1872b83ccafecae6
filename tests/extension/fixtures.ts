import { mkdtempSync, rmSync } from 'node:fs'
import { resolve } from 'node:path'
import { chromium, type BrowserContext, type Page, type Worker } from '@playwright/test'
import { buildExtension } from '../../extension/build/build-extension.ts'
import { expect, test as base, prepareDevice } from '../fixtures.ts'

/** Follows from the key in the extension's manifest. */
export const EXTENSION_ID = 'iloioiepelncamgapcndpngimbaljogk'

export type Extension = {
  /** The extension's service worker, with all that its platform offers. */
  worker: Worker
  /**
   * Clicks the toolbar button while the page shows, as soon as a click starts at once there. Several pages are clicked on
   * before the first click has had its effect.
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
  extension: Extension
  /** Opens an address of a call platform. What answers there is ours; the browser sees the real address. */
  openCall: (url: string) => Promise<Page>
}

/** The browser's events can be sent off from inside, which its types keep quiet about. */
type Dispatchable<Event> = Event & { dispatch?: (tab: chrome.tabs.Tab) => void }

/** Journeys in a browser that has the extension, built for the address of this worker's own services. */
export const test = base.extend<WithExtension, { extensionFolder: string }>({
  extensionFolder: [
    async ({ services }, provide) => {
      const folder = mkdtempSync(resolve('.cache/extension-'))
      await buildExtension(folder, { appOrigin: services.world.origin })
      await provide(folder)
      rmSync(folder, { recursive: true, force: true })
    },
    { scope: 'worker' },
  ],
  context: async (
    { extensionFolder, launchOptions, headless, baseURL, hasNews, asksForNotifications, explainsTabSharing },
    provide,
  ) => {
    const context = await chromium.launchPersistentContext('', {
      ...launchOptions,
      headless,
      ...(baseURL && { baseURL }),
      // A muted browser hands out silence.
      ignoreDefaultArgs: ['--mute-audio'],
      args: [
        // Its stand-in for the browser's questions knows microphones only, and no tab's sound.
        ...(launchOptions.args ?? []).filter((arg) => !arg.startsWith('--use-fake-ui-')),
        `--disable-extensions-except=${extensionFolder}`,
        `--load-extension=${extensionFolder}`,
        // Lets the browser hand out a tab's sound without a real click on the toolbar, which no script can do.
        `--allowlisted-extension-id=${EXTENSION_ID}`,
      ],
    })
    await context.grantPermissions(['microphone'])
    await finishInstall(context, `${baseURL}`)
    await prepareDevice(context, { hasNews, asksForNotifications, explainsTabSharing })
    await provide(context)
    await context.close()
  },
  openCall: async ({ context }, provide) => {
    await context.route(/^https:/, (route) =>
      route.fulfill({ contentType: 'text/html', body: '<!doctype html><title>Call</title><h1>A call</h1>' }),
    )
    await provide(async (url) => {
      const page = await context.newPage()
      await page.goto(url)
      return page
    })
  },
  extension: async ({ context }, provide) => {
    const worker = context.serviceWorkers()[0] ?? (await context.waitForEvent('serviceworker'))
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
        for (const tabId of tabIds) {
          const popup = () => worker.evaluate((id) => chrome.action.getPopup({ tabId: id }), tabId)
          await expect.poll(popup, 'a click starts at once, without a popup').toBe('')
        }
        await worker.evaluate(async (ids) => {
          const clicked: Dispatchable<typeof chrome.action.onClicked> = chrome.action.onClicked
          const tabs = await Promise.all(ids.map((id) => chrome.tabs.get(id)))
          for (const tab of tabs) clicked.dispatch?.(tab)
        }, tabIds)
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

/** Right after its install the extension greets the first page that connects, or soon opens one. Here that is over. */
async function finishInstall(context: BrowserContext, appOrigin: string) {
  if (context.serviceWorkers().length === 0) await context.waitForEvent('serviceworker')
  const [page = await context.newPage(), openedBefore] = context.pages()
  const opened = new Promise<Page>((resolve) => {
    if (openedBefore) resolve(openedBefore)
    else context.once('page', resolve)
  })
  await page.goto(`${appOrigin}/site/terms`)
  const greeted = page.evaluate(
    (id) =>
      new Promise<void>((resolve) => {
        chrome.runtime.connect(id).onMessage.addListener(({ type }: { type: string }) => {
          if (type === 'extension-installed') resolve()
        })
      }),
    EXTENSION_ID,
  )
  const welcome = await Promise.race([greeted, opened])
  await welcome?.close()
  await page.goto('about:blank')
}

export { expect }
