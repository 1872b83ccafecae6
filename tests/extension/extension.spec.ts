/*
 * Checks what passes between the extension, the application's pages and a call's page: what each
 * is told, what is stored, and what survives a stopped worker. Application pages from openAppPage
 * give back the messages they heard and can ask questions themselves, while the worker is read
 * directly for tabs, badge and storage. Where a test claims that something does not happen, it
 * first waits for a sign that it could have.
 */
import type { Page } from '@playwright/test'
import { openAppPage } from './app-page.ts'
import { expect, test } from './fixtures.ts'
import { EXTENSION_ID } from './kept-browser.ts'

/**
 * Room code and query are distinctive, so that any piece of them can be found again in the traces.
 */
const ROOM = 'https://meet.google.com/xqz-wvkj-pfb?authuser=hidden'

test('of a call the application learns the platform, and nothing keeps or shows more of its address', async ({
  page,
  extension,
  openCall,
}) => {
  const addresses: string[] = []
  // Listens on pages opened from here on, and so also catches the call's own request for ROOM,
  // which is filtered out below. The kept browser removes the listener after the journey.
  page.context().on('page', (opened) => opened.on('request', (request) => addresses.push(request.url())))
  const traces = async () =>
    JSON.stringify(
      await extension.worker.evaluate(async () => {
        const tabs = await chrome.tabs.query({})
        // A title can be set for a single tab, so each tab is asked for its own.
        const titles = tabs.map(({ id }) => chrome.action.getTitle(id === undefined ? {} : { tabId: id }))
        return [
          await chrome.storage.session.get(),
          await chrome.storage.local.get(),
          await Promise.all(titles),
        ]
      }),
    )

  const app = await openAppPage(page)
  const call = await openCall(ROOM)
  await expect.poll(app.heard).toContainEqual({ type: 'call-started', platform: 'google-meet' })
  // Taken three times, during the call, after the capture and after the end, since an address
  // could be stored for a while and then removed.
  const seen = [await traces()]

  await extension.clickToolbarButton(call)
  const asked = { type: 'start-session-in-background', platform: 'google-meet' }
  await expect.poll(app.heard).toContainEqual(expect.objectContaining(asked))
  expect(await app.ask({ type: 'capture-call-tab' })).toMatchObject({
    status: 'ready',
    platform: 'google-meet',
    streamId: expect.stringMatching(/./),
  })
  seen.push(await traces())

  await call.close()
  await expect.poll(app.heard).toContainEqual({ type: 'call-ended', platform: 'google-meet' })
  // Only the exact address of the call is left out. A request that carries it inside another
  // address stays in and fails the test.
  seen.push(await traces(), JSON.stringify(await app.heard()), ...addresses.filter((url) => url !== ROOM))
  // Matches the pieces one by one, so that even a lone 'xqz' counts as a leak.
  expect(seen.join('\n')).not.toMatch(/meet\.google|xqz|wvkj|pfb|authuser|hidden/)
})

test('a call that began before any page of the application was open is told to the first that opens', async ({
  page,
  extension,
  openCall,
}) => {
  await openCall(ROOM)
  // The badge shows that the extension has noticed the call, so the call surely came before the
  // first page.
  await expect.poll(() => extension.worker.evaluate(() => chrome.action.getBadgeText({}))).toBe('▶')
  const first = await openAppPage(page)
  const second = await openAppPage(page)
  const started = { type: 'call-started', platform: 'google-meet' }
  await expect.poll(first.heard).toContainEqual(started)
  // The state message proves that the second page is connected and being told things. Without this
  // wait, the missing call-started could simply be late.
  await expect.poll(second.heard).toContainEqual(expect.objectContaining({ type: 'extension-state' }))
  expect(await second.heard()).not.toContainEqual(started)
})

test('a click opens no second page of the application: neither before the first has loaded, nor while it sleeps', async ({
  context,
  extension,
  openCall,
  baseURL,
}) => {
  const call = await openCall(ROOM)
  // The answer has no scripts, so the opened page never connects, and the extension must recognise
  // its tab by other means.
  await context.route(`${baseURL}/?*`, (route) =>
    route.fulfill({ body: 'Its scripts are still on their way' }),
  )
  // The whole list is compared: a second application tab would add an entry and fail, even if the
  // first is in front.
  const appTabs = () =>
    extension.worker.evaluate(
      async (url) =>
        (await chrome.tabs.query({ url })).map(({ active, discarded }) => ({ active, discarded })),
      `${baseURL}/*`,
    )
  for (const click of ['first', 'second', 'third']) {
    // Puts the application's tab in the background, so that active: true afterwards is the click's
    // doing. The third round needs it too, as Chrome does not discard the tab in front.
    await call.bringToFront()
    if (click === 'third') {
      await extension.worker.evaluate(async (url) => {
        const [tab] = await chrome.tabs.query({ url })
        await chrome.tabs.discard(tab?.id)
      }, `${baseURL}/*`)
    }
    await extension.clickToolbarButton(call)
    await expect.poll(appTabs, `after the ${click} click`).toEqual([{ active: true, discarded: false }])
  }
})

test('a recording shows again after the browser has stopped the worker', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/')
  const popup = await extension.openPopup()
  // The popup page outlives the worker, and its message is the event that starts the worker anew.
  const ask = () => popup.evaluate(() => chrome.runtime.sendMessage({ type: 'popup-state', tabId: null }))
  await expect.poll(ask).toMatchObject({ appConnected: true })
  await extension.clickToolbarButton(await openCall(ROOM))
  await expect.poll(ask).toMatchObject({ sessionLive: true })

  // A mark in the worker's memory, which ends with it. Its absence at the end proves that a new
  // worker gave the last answer.
  await extension.worker.evaluate(() => void Reflect.set(globalThis, 'isFirst', true))
  await extension.stopWorker()
  await expect.poll(ask).toMatchObject({ sessionLive: true })
  expect(await extension.worker.evaluate(() => Reflect.has(globalThis, 'isFirst'))).toBe(false)
})

test("a call's page can ask for its card, and for nothing of the popup's", async ({ openCall }) => {
  const call = await openCall(ROOM)
  const ask = await insideCard(call)
  // This answer shows that the way through insideCard works; otherwise the undefined below would
  // prove nothing.
  expect(await ask({ type: 'call-card-state' })).toMatchObject({ type: 'call-card-state' })
  expect(await ask({ type: 'popup-state', tabId: null })).toBeUndefined()
})

/** Sends messages as the extension's own script in the page does. */
async function insideCard(page: Page) {
  const session = await page.context().newCDPSession(page)
  // The listener must be there before Runtime.enable, which reports the contexts that already
  // exist. The page's own context has the call's origin and is passed over; the extension's script
  // runs in one whose origin holds its id.
  const found = new Promise<number>((resolve) =>
    session.on('Runtime.executionContextCreated', ({ context }) => {
      if (context.origin.includes(EXTENSION_ID)) resolve(context.id)
    }),
  )
  await session.send('Runtime.enable')
  const contextId = await found
  return async (message: object) => {
    // The message is written into the expression as JSON. A rejected sendMessage becomes
    // undefined, so a refusal and a missing answer look the same to the caller.
    const expression = `chrome.runtime.sendMessage(${JSON.stringify(message)}).catch(() => undefined)`
    const answer = await session.send('Runtime.evaluate', {
      contextId,
      expression,
      awaitPromise: true,
      returnByValue: true,
    })
    return answer.result.value as unknown
  }
}
