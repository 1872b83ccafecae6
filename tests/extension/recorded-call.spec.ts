import { BROWSER_WITH_SOUND, letPatientHum, listenToSpeech } from '../call-sound.ts'
import { expect, test } from './fixtures.ts'

test.use({ launchOptions: BROWSER_WITH_SOUND })

test('one click in a call starts the session, both voices are heard, and the note is written after the call', async ({
  page,
  signIn,
  extension,
  openCall,
}) => {
  test.slow() // the session waits half a minute for a call that comes back
  const voices = listenToSpeech(page)
  await letPatientHum(page.context(), 'https://meet.google.com/**')
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('button', { name: 'Start session', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Telehealth' }).click()
  await expect(page.getByRole('dialog', { name: 'Join your video call first' })).toBeVisible()

  const call = await openCall('https://meet.google.com/abc-defg-hij')
  await extension.closePopup()
  await expect(call.locator('halvend-call-card')).toBeVisible()
  await extension.clickToolbarButton(call)
  await expect(page.getByText('Recording audio from: Google Meet')).toBeVisible()
  await expect.poll(voices).toEqual(['clinician', 'patient'])

  const callEndedAt = Date.now()
  await call.close()
  const note = page.getByRole('tabpanel', { name: 'Enhanced' })
  await expect(note.getByText('Reason for visit')).toBeVisible({ timeout: 60_000 })
  expect(Date.now() - callEndedAt).toBeGreaterThan(30_000)
})
