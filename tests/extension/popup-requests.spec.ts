import type { PopupRequest } from '../../extension/src/shared/messages.ts'
import { openAppPage } from './app-page.ts'
import { expect, test } from './fixtures.ts'

test('the popup starts and ends sessions in a page that stays where it is, and brings it forward for a call', async ({
  page,
  extension,
}) => {
  const popup = await extension.openPopup()
  const ask = (request: PopupRequest) =>
    popup.evaluate((asked): Promise<unknown> => chrome.runtime.sendMessage(asked), request)
  const frontTab = () =>
    extension.worker.evaluate(async () => (await chrome.tabs.query({ active: true })).map(({ url }) => url))
  const state = () => ask({ type: 'popup-state', tabId: null })
  expect(await ask({ type: 'end-session' })).toEqual({ ok: false, appMissing: true })

  const app = await openAppPage(page, { startOutcome: { status: 'started' } })
  await expect.poll(state).toMatchObject({ appConnected: true, canStartInstantSession: true })
  await popup.bringToFront()
  const told = async () => (await app.told()).at(-1)
  expect(await ask({ type: 'start-instant-session', visitType: 'dictation' })).toEqual({ ok: true })
  expect(await told()).toMatchObject({ type: 'start-instant-session', visitType: 'dictation' })
  await app.say({ type: 'session-state', live: true, recordingStartedAt: Date.now() })
  await expect.poll(state).toMatchObject({ sessionLive: true })
  const busy = { ok: false, failure: 'session-busy' }
  expect(await ask({ type: 'start-instant-session', visitType: 'in_person' })).toEqual(busy)

  const ending = ask({ type: 'end-session' })
  await expect.poll(told).toMatchObject({ type: 'end-session-in-background' })
  const { requestId } = { requestId: '', ...(await told()) }
  await app.say({ type: 'background-end-result', requestId, ended: true })
  expect(await ending).toEqual({ ok: true, ended: true })
  expect(await frontTab()).toEqual([popup.url()])

  await app.say({ type: 'session-state', live: false, recordingStartedAt: null })
  await expect.poll(state).toMatchObject({ sessionLive: false })
  expect(await ask({ type: 'start-instant-session', visitType: 'telehealth' })).toEqual({ ok: true })
  await expect.poll(told).toEqual({ type: 'start-instant-session-in-app', visitType: 'telehealth' })
  expect(await frontTab()).toEqual([app.page.url()])
})
