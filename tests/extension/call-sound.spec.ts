import { BROWSER_WITH_SOUND, CALL_PAGE, listenToSpeech } from '../call-sound.ts'
import { expect, test } from './fixtures.ts'

test.use({ launchOptions: BROWSER_WITH_SOUND })

test('a call that the extension hands over is heard with the clinician, and named until it is closed', async ({
  page,
  context,
  openCall,
  signIn,
}) => {
  const voices = listenToSpeech(page)
  await signIn('owner')
  await page.goto('/visits')
  await context.route('https://meet.google.com/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: CALL_PAGE }),
  )
  const call = await openCall('https://meet.google.com/abc-defg-hij')
  await page.bringToFront()
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
  await expect(page.getByText('Recording audio from: Google Meet')).toBeVisible()
  await expect.poll(voices, { timeout: 20_000 }).toEqual(['clinician', 'patient'])

  await page.getByRole('button', { name: 'Go to tab' }).click()
  await expect.poll(() => call.evaluate(() => document.visibilityState)).toBe('visible')
  await call.close()
  await expect(page.getByText('The Google Meet tab was closed')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician'])
})
