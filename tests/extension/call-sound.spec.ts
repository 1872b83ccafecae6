import type { Page } from '@playwright/test'
import { BROWSER_WITH_SOUND, letPatientHum, listenToSpeech } from '../call-sound.ts'
import { expect, test } from './fixtures.ts'

test.use({ launchOptions: BROWSER_WITH_SOUND })

const MEET = 'https://meet.google.com/abc-defg-hij'

async function startTelehealth(page: Page) {
  await page.bringToFront()
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
}

test('a call that the extension hands over is heard with the clinician, and named until it is closed', async ({
  page,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await letPatientHum(page.context(), 'https://meet.google.com/**')
  await signIn('owner')
  await page.goto('/visits')
  const call = await openCall(MEET)
  await startTelehealth(page)
  await expect(page.getByText('Recording audio from: Google Meet')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician', 'patient'])

  await page.getByRole('button', { name: 'Go to tab' }).click()
  await expect.poll(() => call.evaluate(() => document.visibilityState)).toBe('visible')
  await call.close()
  await expect(page.getByText('The Google Meet tab was closed')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician'])
})

test('a session that waits for its call begins with a click in the call, at the second try if need be', async ({
  page,
  extension,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await letPatientHum(page.context(), 'https://meet.google.com/**')
  await signIn('owner')
  await page.goto('/visits')
  await startTelehealth(page)
  await expect(page.getByRole('dialog', { name: 'Join your video call first' })).toBeVisible()
  const call = await openCall(MEET)
  const question = page.getByRole('dialog', { name: 'Start the session from your call' })
  await expect(question).toBeVisible()
  await extension.worker.evaluate(() => {
    const { getMediaStreamId } = chrome.tabCapture
    Object.assign(chrome.tabCapture, {
      getMediaStreamId: () => {
        Object.assign(chrome.tabCapture, { getMediaStreamId })
        return Promise.reject(new Error('The tab could not be captured'))
      },
    })
  })
  await extension.clickToolbarButton(call)
  await expect(question.getByRole('alert')).toContainText("We couldn't get the call's audio.")
  // As if the clinician had closed the popup: the next one notes what the icon says when it opens.
  await extension.worker.evaluate(() => {
    const openPopup = async () =>
      void Reflect.set(globalThis, 'iconAtPopup', await chrome.action.getBadgeText({}))
    Object.assign(chrome.action, { openPopup })
    Object.assign(chrome.runtime, { getContexts: () => Promise.resolve([]) })
  })
  await extension.clickToolbarButton(call)
  await expect(question).toBeHidden()
  const iconAtPopup = () => extension.worker.evaluate((): unknown => Reflect.get(globalThis, 'iconAtPopup'))
  await expect.poll(iconAtPopup).toBe('REC')
  await expect.poll(voices).toEqual(['clinician', 'patient'])
})
