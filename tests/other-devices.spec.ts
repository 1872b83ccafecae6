import type { Browser, Page } from '@playwright/test'
import { expect, prepareDevice, test } from './fixtures.ts'
import { watchRecording } from './watch-recording.ts'

const VISIT = 101

async function openOtherDevice(browser: Browser, baseURL: string | undefined) {
  const context = await browser.newContext({ baseURL, permissions: ['microphone'] })
  await prepareDevice(context, { hasNews: false, asksForNotifications: false, explainsTabSharing: false })
  return context.newPage()
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click()

test('a session goes on and ends on another device, which first saves what was said on the one before', async ({
  page,
  browser,
  baseURL,
  control,
  signIn,
}) => {
  await control({ set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } })
  await signIn('owner')
  const phone = await openOtherDevice(browser, baseURL)
  await signIn('owner', phone)
  const heard = [await watchRecording(page), await watchRecording(phone)]
  const hear = (index: number) => expect.poll(() => heard[index]?.lines().length)

  await page.goto(`/visits/${VISIT}/session`)
  await press(page, 'Start session')
  await hear(0).toBeGreaterThan(1)
  const pill = phone.locator('[data-floating-pill]')
  const asked = phone.waitForRequest(`**/api/visits/${VISIT}`)
  let letThrough = () => {}
  const isAnswered = new Promise<void>((resolve) => (letThrough = resolve))
  await phone.route(`**/api/visits/${VISIT}`, (route) => isAnswered.then(() => route.continue()))
  await phone.goto('/')
  await asked
  // The phone knows of the session, but not yet who is heard.
  await expect(pill).toHaveAttribute('inert')
  letThrough()
  await expect(pill).toContainText('Recording on another device')
  await phone.goto(`/visits/${VISIT}/session`)
  await expect(phone.getByRole('status').getByText('Recording on another device').first()).toBeVisible()
  await expect(phone.getByText('This session is being recorded on another device.')).toBeVisible()

  await press(phone, 'Resume')
  await expect(page.getByText('you took over on another device')).toBeVisible()
  await expect(phone.getByRole('button', { name: 'Pause' }).first()).toBeVisible()
  await hear(1).toBeGreaterThan(1)
  await expect(page.getByRole('status').getByText('Recording on another device').first()).toBeVisible()

  await press(page, 'End session')
  await press(page, 'End and save')
  await expect(page).toHaveURL(new RegExp(`/visits/${VISIT}$`))
  await expect(phone).toHaveURL(new RegExp(`/visits/${VISIT}$`))
  const answer = await page.request.get(`/__local/state/visits/${VISIT}`)
  const { transcription }: { transcription: { text: string }[] } = await answer.json()
  const stored = transcription.map(({ text }) => text)
  const said = heard.flatMap(({ lines }) => lines()).map(({ text }) => text)
  expect(said.filter((text) => !stored.includes(text))).toEqual([])

  await phone.getByRole('link', { name: 'Home' }).first().click()
  await expect(phone.getByRole('heading', { level: 1 })).toBeVisible()
  await expect(pill).toHaveAttribute('inert')

  // The next one is begun and paused elsewhere.
  const paused = { status: 'in_progress', duration: 754, updated_at: '2026-01-01T00:00:00.000Z' }
  await control({ set: { path: 'visits/102', value: paused } })
  await phone.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(pill).toContainText('Paused · 00:12:34')
})

test('a new patient is typed to the end although the session ends elsewhere meanwhile, and its record comes then', async ({
  page,
  control,
  signIn,
}) => {
  await control(
    { set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person', patient_id: null } } },
    { rule: { on: 'SOCKET /speech', script: 'deaf', times: 0 } },
  )
  await signIn('owner')
  await page.goto(`/visits/${VISIT}/session`)
  await press(page, 'Start session')
  await expect(page.getByText('Recording…')).toBeVisible()
  await page.getByRole('tab', { name: 'Patient info' }).click()
  await press(page, 'New patient')
  const firstName = page.getByRole('textbox', { name: 'First name' })
  await firstName.fill('Zora')

  await control({ set: { path: `visits/${VISIT}`, value: { status: 'completed' } } })
  const question = page.getByRole('dialog', { name: 'Leave this page?' })
  await question.getByRole('button', { name: 'Cancel' }).click({ timeout: 30_000 })
  await expect(firstName).toHaveValue('Zora')
  await page.keyboard.press('Escape')
  await expect(page).toHaveURL(new RegExp(`/visits/${VISIT}$`))
})

test('"Back" leads away from the record of a session that was found to have ended elsewhere', async ({
  page,
  control,
  signIn,
}) => {
  await control(
    { set: { path: `visits/${VISIT}`, value: { visit_type: 'in_person' } } },
    { rule: { on: 'SOCKET /speech', script: 'deaf', times: 0 } },
  )
  await signIn('owner')
  await page.goto('/visits')
  await page.getByRole('main').getByRole('link', { name: 'Blood pressure follow-up' }).first().click()
  await press(page, 'Start session')
  await expect(page.getByText('Recording…')).toBeVisible()
  await control({ set: { path: `visits/${VISIT}`, value: { status: 'completed' } } })
  await expect(page.getByText('This session had already been completed')).toBeVisible()
  await press(page, 'Back')
  await expect(page).toHaveURL(/\/visits$/)
})
