import { expect, test } from './fixtures.ts'

test('an account that a clinic needs says what comes first, and who works alone can leave for good', async ({
  page,
  signIn,
  control,
  log,
}) => {
  await signIn('clinician')
  await page.goto('/settings/profile')
  await expect(page.getByText(/An admin has to remove you from the team first/)).toBeVisible()
  await expect(page.getByText('Business Associate Agreement')).toHaveCount(0)

  await page.context().clearCookies()
  await signIn('solo')
  await page.goto('/settings/profile')
  await page.getByRole('button', { name: 'Delete account' }).click()
  const dialog = page.getByRole('dialog')
  const goOn = dialog.getByRole('button', { name: 'Delete my account' })
  await goOn.click()
  await expect(goOn).toBeDisabled()
  await dialog.getByRole('radio', { name: 'Other', exact: true }).click()
  await goOn.click()
  await expect(dialog.getByText('Please tell us a bit more')).toBeVisible()
  await dialog.getByRole('textbox').fill('Retiring')
  await goOn.click()
  await dialog.getByRole('textbox').fill('somebody@demo.example')
  await goOn.click()
  await expect(dialog.getByText('Email must match exactly with your account email')).toBeVisible()
  await dialog.getByRole('textbox').fill(' Solo@Demo.example ')
  await control({ rule: { on: 'DELETE /api/users/*', status: 409, code: 'last_team_owner' } })
  await goOn.click()
  await expect(page.getByText(/Your account is still tied to a clinic, so it wasn't deleted/)).toBeVisible()
  await goOn.click()
  await expect(page).toHaveURL(/login/)
  const deletion = (await log('kind=request')).findLast(({ on }) =>
    String(on).startsWith('DELETE /api/users/'),
  )
  expect(deletion).toMatchObject({ status: 204, body: { reason: 'other', additional_feedback: 'Retiring' } })
  await page.goto('/settings/profile')
  await expect(page).toHaveURL(/login/)
})

test('dictation is set through the shell, and its words keep what another computer added', async ({
  page,
  openDesktopSession,
  control,
}) => {
  await page.addInitScript(shellWithDictation, await openDesktopSession('solo'))
  await page.goto('/#/settings/dictate')
  const row = (title: string) => page.getByRole('combobox', { name: title })
  await row('Dictation language').click()
  await page.getByRole('option', { name: 'English' }).click()
  await expect(page.getByText('Auto detects the language')).toHaveCount(0)
  await row('Dictate key').click()
  await expect(page.getByRole('option')).toHaveText([/Right Option/, /Right Shift/, /Right Command/])
  await page.keyboard.press('Escape')

  const word = page.getByRole('textbox', { name: 'New dictionary word' })
  await expect(word).toBeVisible()
  await control({ set: { path: 'users/6', value: { dictionary: ['ramipril'] } } })
  await word.fill('  Solberg ')
  await word.press('Enter')
  await expect(page.getByRole('button', { name: /^Remove/ })).toHaveCount(2)
  await word.fill('SOLBERG')
  await word.press('Enter')
  await expect(page.getByText('That word is already in your dictionary.')).toBeVisible()
})

/** Runs in the page before its own code: a shell that knows dictation and is silent about all else. */
function shellWithDictation(token: string) {
  const status = {
    enabled: true,
    hotkey: 'altRight',
    language: null,
    accessibilityGranted: false,
    keyboardAvailable: true,
  }
  const known = {
    getAuthToken: async () => token,
    getDictateStatus: async () => ({ ...status }),
    updateDictateSettings: async (changes: object) => ({ ...Object.assign(status, changes) }),
  }
  const silent = (name: string) => (name.startsWith('on') ? () => () => {} : async () => null)
  const desktopBridge = new Proxy(known, {
    get: (bridge, name) => Reflect.get(bridge, name) ?? silent(String(name)),
  })
  Object.assign(window, { IS_DESKTOP_APP: true, PLATFORM: 'darwin', desktopBridge })
}
