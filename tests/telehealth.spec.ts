import type { BrowserContext, Page } from '@playwright/test'
import { BROWSER_WITH_SOUND, CALL_PAGE, listenToSpeech } from './call-sound.ts'
import { expect, test } from './fixtures.ts'

test.use({ explainsTabSharing: true, permissions: ['microphone'], launchOptions: BROWSER_WITH_SOUND })

async function openCall(context: BrowserContext) {
  await context.route('https://meet.example/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: CALL_PAGE }),
  )
  const call = await context.newPage()
  await call.goto('https://meet.example/room')
  return call
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function startTelehealth(page: Page) {
  await page.goto('/visits')
  await press(page, 'Start session')
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
}

test('the speech service hears both sides of a call, also from a tab that is shared later', async ({
  page,
  context,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  const call = await openCall(context)
  await signIn('owner')
  await startTelehealth(page)
  await press(page, 'Continue')
  await expect.poll(voices, { timeout: 20_000 }).toEqual(['clinician', 'patient'])

  await call.close()
  await expect(page.getByText('The meeting tab is no longer shared.')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician'])

  await openCall(context)
  await press(page, 'Pause')
  await press(page, 'Resume')
  await press(page, 'Continue')
  await expect.poll(voices).toEqual(['clinician', 'patient'])
  await page.reload()
  await press(page, 'Resume')
  await expect(page.getByRole('dialog', { name: 'Share your meeting tab' })).toBeVisible()
})

test('a clinician who shares nothing starts nothing, and is told how to try again', async ({
  page,
  context,
  signIn,
}) => {
  await context.addInitScript(() => {
    navigator.mediaDevices.getDisplayMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'))
  })
  await signIn('owner')
  await startTelehealth(page)
  const question = page.getByRole('dialog', { name: 'Share your meeting tab' })
  await question.getByRole('button', { name: 'Continue' }).click()
  await expect(question.getByRole('alert')).toContainText('Nothing was shared')
  await expect(question.getByRole('button', { name: 'Try again' }).last()).toBeEnabled()

  await page.keyboard.press('Escape')
  await expect(question).toBeHidden()
  await expect(page.getByRole('button', { name: 'Start session', exact: true })).toBeEnabled()
  await expect(page).toHaveURL(/\/visits$/)
})
