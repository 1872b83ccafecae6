/*
 * Plays a clinician's first session in a visible browser that has not yet been allowed the
 * microphone, once from a click in the call and once from "Join & start". The browser's question
 * lies outside the page, so it is answered by mouse clicks on a virtual screen, and the tests are
 * skipped where there is none. Both end when clinician and patient are heard.
 */
import { mergeTests, type Page } from '@playwright/test'
import { type VirtualScreen, WANTED } from '../../scripts/virtual-screen.ts'
import { letPatientHum, listenToSpeech } from '../call-sound.ts'
import { test as onScreen } from '../virtual-screen.ts'
import { expect, test as withExtension } from './fixtures.ts'

const test = mergeTests(withExtension, onScreen)
// The kept browser is launched with this option; without a window there would be no question to
// click on.
test.use({ headless: false })

/** The first button of the browser's question says yes. Nothing above it does anything. */
async function allowMicrophone(page: Page, screen: VirtualScreen) {
  // The page's permission state is the only sign here of whether a click has hit the button.
  const state = () =>
    page.evaluate(async () => (await navigator.permissions.query({ name: 'microphone' })).state)
  let tries = 0
  await expect(async () => {
    // The height varies, so five are tried in turn: 250, 270, 290, 310, 330, then 250 again. Each
    // gets a second to take effect.
    const y = 250 + ((tries++ * 20) % 100)
    screen.act('mousemove', '290', `${y}`, 'click', '1')
    await expect.poll(state, { timeout: 1_000 }).toBe('granted')
  }).toPass()
}

test('at a clinician’s first click in a call the browser asks for the microphone, and then both voices are heard', async ({
  page,
  context,
  signIn,
  extension,
  openCall,
  virtualScreen,
}) => {
  if (!virtualScreen) return test.skip(true, `Needs ${WANTED}.`)
  const voices = listenToSpeech(page)
  await letPatientHum(context, 'https://meet.google.com/**')
  // The kept browser grants the microphone when it starts. Unless that is taken back, no question
  // appears.
  await context.clearPermissions()
  await signIn('owner')
  await page.goto('/visits')
  await extension.waitForApp()
  await extension.clickToolbarButton(await openCall('https://meet.google.com/abc-defg-hij'))
  await expect(page.getByRole('button', { name: 'Start session', exact: true })).toBeDisabled()
  // The clicks go to places on the screen, so the application's tab must be in front before they
  // start.
  await expect.poll(() => page.evaluate(() => document.visibilityState)).toBe('visible')
  await allowMicrophone(page, virtualScreen)
  await expect.poll(voices).toEqual(['clinician', 'patient'])
})

test('a clinician whose first session begins with "Join & start" is led from the call to the browser’s question, and then both voices are heard', async ({
  page,
  context,
  signIn,
  control,
  extension,
  virtualScreen,
}) => {
  if (!virtualScreen) return test.skip(true, `Needs ${WANTED}.`)
  const voices = listenToSpeech(page)
  await letPatientHum(context, 'https://meet.google.com/**')
  await context.clearPermissions()
  const meet_url = 'https://meet.google.com/abc-defg-hij'
  // Gives the appointment its call address before the page loads.
  await control({ set: { path: 'calendar_events/event-telehealth', value: { meet_url } } })
  await signIn('owner')
  await page.goto('/')
  await extension.waitForApp()
  await page.bringToFront()
  // Waits from before the click, as the new tab could otherwise open unnoticed.
  const opened = context.waitForEvent('page')
  await page.getByRole('button', { name: 'Join & start Telehealth with Rosa Delgado' }).click()
  const call = await opened
  await call.waitForURL(meet_url)
  // Only then the patient is heard.
  await call.mouse.click(100, 100)
  await extension.clickToolbarButton(call)
  await expect.poll(() => page.evaluate(() => document.visibilityState)).toBe('visible')
  await allowMicrophone(page, virtualScreen)
  await expect.poll(voices).toEqual(['clinician', 'patient'])
})
