import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

/** Opens the main window on a Mac whose system says this of the microphone. */
async function openWindow(page: Page, token: string, microphone: string) {
  await page.addInitScript(`
    window.IS_DESKTOP_APP = true
    window.PLATFORM = 'darwin'
    window.mac = { microphone: '${microphone}', told: [] }
    const answers = {
      getAuthToken: () => '${token}',
      checkPermissions: () => ({ microphone: mac.microphone, accessibility: true }),
      requestMicrophone: () => new Promise((resolve) => { mac.answer = resolve }),
      openSystemSettings: (pane) => mac.told.push('settings ' + pane),
      relaunchApp: () => mac.told.push('relaunch'),
    }
    window.desktopBridge = new Proxy({}, {
      get: (_, name) => name.startsWith('on') ? () => () => {} : async (value) => answers[name]?.(value) ?? null,
    })`)
  await page.goto('/#/patients')
  await expect(page.getByText('Patients').first()).toBeVisible()
}

const recordedGrants = 'on=POST /api/me/microphone/granted'

test('a Mac asks for the microphone once, and the profile notes the grant', async ({
  page,
  openDesktopSession,
  control,
  log,
}) => {
  await control({ set: { path: 'users/6', value: { mic_permission_granted_at: null } } })
  await openWindow(page, await openDesktopSession('solo'), 'not-determined')
  const dialog = page.getByRole('dialog', { name: 'Halvend needs your microphone' })
  const allow = dialog.getByRole('button', { name: 'Allow microphone' })
  await page.keyboard.press('Escape')
  await allow.click()
  await expect(allow).toBeDisabled()
  await page.evaluate(`mac.microphone = 'granted'; mac.answer(true)`)
  await expect(dialog.getByRole('heading', { name: 'Microphone is on' })).toBeVisible()
  await dialog.getByRole('button', { name: 'Continue' }).click()
  await expect(dialog).toBeHidden()
  await expect
    .poll(async () => (await log(recordedGrants)).map(({ body }) => body))
    .toEqual([{ source: 'desktop_app' }])
})

test('a refused microphone is explained until the system allows it', async ({ page, openDesktopSession }) => {
  await openWindow(page, await openDesktopSession('solo'), 'denied')
  const dialog = page.getByRole('dialog', { name: 'Halvend needs your microphone' })
  await dialog.getByRole('button', { name: 'Open System Settings' }).click()
  await dialog.getByRole('button', { name: 'Quit & Reopen' }).click()
  expect(await page.evaluate('mac.told')).toEqual(['settings microphone', 'relaunch'])

  await page.evaluate(`mac.microphone = 'unknown'; dispatchEvent(new Event('focus'))`)
  await page.evaluate('new Promise((resolve) => setTimeout(resolve, 100))')
  await dialog.getByRole('button', { name: 'Get help' }).click()
  const support = page.frameLocator('iframe[name=intercom-messenger-frame]')
  await support.getByLabel('Message').click()
  await page.keyboard.type('It stays off')
  await expect(support.getByLabel('Message')).toHaveValue('It stays off')
  await support.getByRole('button', { name: 'Close' }).click()

  await page.evaluate(`mac.microphone = 'granted'; dispatchEvent(new Event('focus'))`)
  await expect(dialog.getByRole('heading', { name: 'Microphone is on' })).toBeVisible()
})
