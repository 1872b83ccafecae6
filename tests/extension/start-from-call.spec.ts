import type { Page } from '@playwright/test'
import type { SessionState } from '@/services/browser-extension/messages/app-messages'
import { openAppPage } from './app-page.ts'
import { expect, type Extension, test } from './fixtures.ts'

const MEET = 'https://meet.google.com/abc-defg-hij'
const ZOOM = 'https://example.zoom.us/j/12345678901'
const session = (state: SessionState) => ({ type: 'session-state', ...state }) as const
const NO_SESSION = session({ live: false, recordingStartedAt: null })
const RECORDING = session({ live: true, recordingStartedAt: 1_900_000_000_000 })

const toldTo = async ({ told }: Awaited<ReturnType<typeof openAppPage>>) =>
  (await told()).map(({ type }) => type)

/** What the icon says, and what a click on it does while the page shows. */
async function iconOn(page: Page, { worker, tabIdOf }: Extension) {
  return worker.evaluate(
    async (tabId) => {
      const popup = await chrome.action.getPopup({ tabId })
      return `${await chrome.action.getBadgeText({})} ${popup ? 'popup' : 'start'}`
    },
    await tabIdOf(page),
  )
}

const countCalls = ({ worker }: Extension) =>
  worker.evaluate(async () => {
    const { callRooms } = await chrome.storage.session.get<{ callRooms: object }>('callRooms')
    return Object.keys(callRooms).length
  })

const isInFront = async (page: Page, { worker, tabIdOf }: Extension) =>
  worker.evaluate(async (tabId) => (await chrome.tabs.get(tabId)).active, await tabIdOf(page))

for (const { reason, icon, told, comesForward } of [
  { reason: 'capture-failed', icon: '! popup', told: [], comesForward: false },
  { reason: 'mic-not-allowed', icon: '▶ start', told: ['continue-session-in-app'], comesForward: true },
] as const) {
  test(`a start that the application refuses as ${reason}`, async ({ page, extension, openCall }) => {
    // A popup that opens by itself would show the failure, and the icon would be done with it.
    await extension.worker.evaluate(() => Reflect.set(chrome.action, 'openPopup', undefined))
    const app = await openAppPage(page, { startOutcome: { status: 'failed', reason } })
    const call = await openCall(MEET)
    await extension.clickToolbarButton(call)
    await expect.poll(() => toldTo(app)).toEqual(['call-started', 'start-session-in-background', ...told])
    await expect.poll(() => iconOn(call, extension)).toBe(icon)
    expect(await isInFront(app.page, extension)).toBe(comesForward)
  })
}

test('one start at a time, however often and on whatever call the icon is pressed', async ({
  page,
  extension,
  openCall,
}) => {
  const app = await openAppPage(page)
  const meet = await openCall(MEET)
  await expect.poll(() => iconOn(meet, extension)).toBe('▶ start')
  const zoom = await openCall(ZOOM)
  await expect.poll(() => iconOn(zoom, extension)).toBe('▶ start')

  await extension.clickToolbarButton(meet, meet, zoom)
  const told = ['call-started', 'call-started', 'start-session-in-background']
  await expect.poll(() => toldTo(app)).toEqual(told)
  await expect.poll(() => iconOn(zoom, extension)).toBe('… popup')
  expect(await toldTo(app)).toEqual(told)
  expect(await app.ask({ type: 'capture-call-tab' })).toMatchObject({ platform: 'google-meet' })
})

test('after a click in a call the popup can start the next session there by itself, until the tab has shown another site', async ({
  page,
  extension,
  openCall,
}) => {
  await openAppPage(page, { startOutcome: { status: 'started' } })
  const popup = await extension.openPopup()
  const call = await openCall(MEET)
  const tabId = await extension.tabIdOf(call)
  const ask = () =>
    popup.evaluate((id) => chrome.runtime.sendMessage({ type: 'popup-state', tabId: id }), tabId)
  await expect.poll(ask).toMatchObject({ callOnTab: 'google-meet', isSoundOpen: false })
  await extension.clickToolbarButton(call)
  await expect.poll(ask).toMatchObject({ starting: false, isSoundOpen: true })
  await extension.stopWorker()
  await expect.poll(ask).toMatchObject({ isSoundOpen: true })
  await call.goto('https://elsewhere.example/')
  await call.goto(MEET)
  await expect.poll(ask).toMatchObject({ callOnTab: 'google-meet', isSoundOpen: false })
})

test('a page that waits for a click on the call gets it, once', async ({ page, extension, openCall }) => {
  const app = await openAppPage(page)
  const call = await openCall(MEET)
  await expect.poll(() => iconOn(call, extension)).toBe('▶ start')
  expect(await app.ask({ type: 'await-call-tab' })).toMatchObject({ callDetected: true })

  await extension.clickToolbarButton(call, call)
  await expect.poll(() => toldTo(app)).toEqual(['call-started', 'call-tab-ready'])
  await expect.poll(() => iconOn(call, extension)).toBe('… popup')
  await app.say(RECORDING)
  await expect.poll(() => iconOn(call, extension)).toBe('REC popup')

  await app.say(NO_SESSION)
  await extension.clickToolbarButton(call)
  await expect
    .poll(() => toldTo(app))
    .toEqual(['call-started', 'call-tab-ready', 'start-session-in-background'])
})

test('a second call beside a recording is nobody’s business until that is over, and leaves no dead icon behind', async ({
  page,
  extension,
  openCall,
}) => {
  const app = await openAppPage(page)
  const recorded = await openCall(MEET)
  await expect.poll(() => iconOn(recorded, extension)).toBe('▶ start')
  await app.say(RECORDING)
  await expect.poll(() => iconOn(recorded, extension)).toBe('REC popup')
  const second = await openCall(ZOOM)
  await expect.poll(() => countCalls(extension)).toBe(2)
  await app.say(NO_SESSION)
  await expect.poll(() => iconOn(second, extension)).toBe('▶ start')
  expect(await toldTo(app)).toEqual(['call-started'])

  // Some platforms take the room out of the address of a joined call, so the icon still starts a session there.
  await second.evaluate(() => history.pushState(null, '', '/home'))
  await expect.poll(() => toldTo(app)).toEqual(['call-started', 'call-ended'])
  expect(await iconOn(second, extension)).toBe('▶ start')

  await second.goto('https://elsewhere.example/')
  await expect.poll(() => countCalls(extension)).toBe(1)
  await expect.poll(() => iconOn(second, extension)).toBe('▶ popup')
})
