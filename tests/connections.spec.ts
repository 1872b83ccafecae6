import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const row = (page: Page, product: string) =>
  page.getByRole('main').getByRole('listitem').filter({ hasText: product })

/** The provider's consent page of the local services. */
const answer = (page: Page, choice: 'Allow' | 'Deny' | 'Fail') =>
  page.getByRole('button', { name: choice }).click()

test('a service is connected through its consent page, asked about, and disconnected', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('solo')
  await page.goto('/settings/connections?connector=outlook')
  await row(page, 'Dropbox').getByRole('button', { name: 'Connect' }).click()
  const dialog = page.getByRole('dialog', { name: 'Connect Dropbox' })
  const goOn = dialog.getByRole('button', { name: 'Continue with Dropbox' })
  await expect(goOn).toBeDisabled()
  await dialog.getByRole('checkbox', { name: /covered by a BAA with Dropbox/ }).click()

  await control({ rule: { on: 'POST /api/connectors/dropbox/connect', status: 500 } })
  await goOn.click()
  await expect(page.getByText("We couldn't start the connection. Nothing was connected")).toBeVisible()
  await row(page, 'Dropbox').getByRole('button', { name: 'Connect' }).click()
  await dialog.getByRole('checkbox').click()
  await goOn.click()
  await answer(page, 'Deny')
  await expect(row(page, 'Dropbox')).toContainText("Dropbox didn't give Halvend access to Dropbox.")

  await row(page, 'Dropbox').getByRole('button', { name: 'Sign in again' }).click()
  await dialog.getByRole('checkbox').click()
  await goOn.click()
  await answer(page, 'Allow')
  await expect(page.getByText('Connected to Dropbox')).toBeVisible()
  await expect(page.getByText('See the contents of your Dropbox files')).toBeVisible()
  expect(page.url()).not.toContain('state=')

  await page.getByRole('button', { name: 'Disconnect' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Disconnect' }).click()
  await expect(row(page, 'Dropbox')).toContainText('Not connected')
})

test('on a phone the arrow leads out of a connection, and then out of their list', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await signIn('owner')
  await page.goto('/settings/connections')
  await page.getByRole('button', { name: 'Manage Google Drive' }).click()
  await expect(page).toHaveURL(/\?connector=google_drive$/)
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect(page).toHaveURL(/\/settings\/connections$/)
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect(page).toHaveURL(/\/settings$/)
})

test('who cancels or leaves while a connection starts is not led away by the late answer', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('owner')
  await page.goto('/settings/connections')
  const start = 'POST /api/connectors/gmail/connect'
  await control({ rule: { on: start, hold: true } })
  await row(page, 'Gmail').getByRole('button', { name: 'Sign in again' }).click()
  await row(page, 'Gmail').getByRole('button', { name: 'Cancel' }).click()
  const answered = page.waitForResponse('**/api/connectors/gmail/connect')
  await control({ release: {} })
  await answered
  await page.getByRole('button', { name: 'Request a connector' }).click()
  await expect(page.getByRole('dialog', { name: 'Request a connector' })).toBeVisible()
  await page.keyboard.press('Escape')

  await control({ rule: { on: 'POST /api/connectors/*/connect', hold: true, times: 0 } })
  await row(page, 'Gmail').getByRole('button', { name: 'Sign in again' }).click()
  await row(page, 'Dropbox').getByRole('button', { name: 'Connect' }).click()
  await page.getByRole('dialog').getByRole('checkbox').click()
  const asked = page.waitForRequest('**/api/connectors/dropbox/connect')
  await page.getByRole('button', { name: 'Continue with Dropbox' }).click()
  await asked
  await page.getByRole('link', { name: 'Templates' }).click()
  const answeredLate = Promise.all(
    ['gmail', 'dropbox'].map((service) => page.waitForResponse(`**/api/connectors/${service}/connect`)),
  )
  await control({ release: {} })
  await answeredLate
  await page.getByRole('tab').last().click()
  await expect(page).toHaveURL(/\/note-templates/)
})

test('the calendar is connected, and each of its calendars can be left out', async ({ page, signIn }) => {
  await signIn('twofactor')
  await page.goto('/settings/connections')
  await row(page, 'Google Calendar').getByRole('button', { name: 'Connect' }).click()
  await page.getByRole('button', { name: 'Continue with Google' }).click()
  await answer(page, 'Allow')
  await expect(page).toHaveURL(/settings\/connections/)
  await row(page, 'Google Calendar').getByRole('button', { name: 'Manage' }).click()
  const main = page.getByRole('switch', { name: 'Sync Main calendar' })
  await expect(main).toBeChecked()
  await main.click()
  await expect(page.getByText(/No calendars selected/)).toBeVisible()
  await expect(main).not.toBeChecked()
})

test('a lost calendar names its own account, and is back in every window once one has signed in again', async ({
  page,
  context,
  signIn,
  control,
}) => {
  await signIn('owner')
  const account = 'olivia@calendar.example'
  const calendar = (value: object) => control({ set: { path: 'calendar_connections/1', value } })
  await calendar({ status: 'needs_reconnect', provider_account_email: account })
  await page.goto('/calendar')
  const loss = page.getByText(`Access to ${account} was withdrawn`)
  await expect(loss).toBeVisible()

  const other = await context.newPage()
  await other.goto('/settings/connections')
  const lostRow = row(other, 'Google Calendar')
  await expect(lostRow).toContainText(`Halvend lost access to ${account}`)
  await lostRow.getByRole('button', { name: 'Disconnect' }).click()
  const question = other.getByRole('dialog')
  await expect(question).toContainText(account)
  await question.getByRole('button', { name: 'Keep it connected' }).click()
  await lostRow.getByRole('button', { name: 'Sign in again' }).click()
  const resultPage = other.waitForRequest(/google-calendar\/complete/)
  await answer(other, 'Allow')
  await expect(lostRow).toContainText('Connected')

  await page.bringToFront()
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect(loss).toHaveCount(0)
  await expect(
    page
      .getByRole('button', { name: /Lab results|Calls to patients|Prescriptions|Team lunch|Letters/ })
      .first(),
  ).toBeVisible()

  // From the browser's history.
  await other.goto((await resultPage).url())
  await expect(lostRow).toContainText('Connected')
})

test('a grant of somebody else is not taken over, and a refused one says so', async ({ page, signIn }) => {
  await signIn('solo')
  await page.goto('/integrations/google-calendar/complete/?status=denied')
  await expect(page.getByRole('heading', { name: 'You did not allow access' })).toBeVisible()

  await page.goto('/settings/connections')
  await row(page, 'Google Calendar')
    .getByRole('button', { name: /Connect|Sign in again/ })
    .click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Continue with Google' }).click()
  await page.waitForURL(/consent/)
  await signIn('twofactor')
  await answer(page, 'Allow')
  await expect(page.getByRole('heading', { name: 'This browser is signed in as someone else' })).toBeVisible()
})

test('the desktop application gets its grants and picked files from the system browser', async ({
  page,
  openDesktopSession,
  baseURL,
}) => {
  const token = await openDesktopSession('owner')
  const answer = await page.request.post(`${baseURL}/api/connectors/google_drive/picker-handoff`, {
    data: { query: '' },
    headers: { Authorization: `Bearer ${token}` },
  })
  const handoff: { data: { code: string } } = await answer.json()
  await page.goto(`/integrations/connectors/google_drive/pick?code=${handoff.data.code}&request=77`)
  const chooser = page.getByRole('dialog', { name: 'Google Drive' })
  await chooser.getByRole('checkbox').first().click()
  await chooser.getByRole('button', { name: 'Select' }).click()
  await expect(
    page.getByText('Return to the Halvend app to keep going with the files you picked.'),
  ).toBeVisible()
  // The question whether to open the application may still be under way.
  await expect(() => page.reload()).toPass()
  await expect(page.getByRole('heading', { name: 'This link no longer works' })).toBeVisible()

  const completed = '/integrations/connectors/gmail/complete?client=desktop&state=123456789012345678901'
  await expect(() => page.goto(completed)).toPass()
  await expect(page.getByText('Return to the Halvend app to finish connecting Gmail.')).toBeVisible()
  expect(page.url()).not.toContain('state=')
})

test('a wish for a tool, and the assistants that read along', async ({ page, signIn, control }) => {
  await signIn('owner')
  await page.goto('/settings/connections')
  await page.getByRole('button', { name: 'Request a connector' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: 'Send request' }).click()
  await expect(dialog.getByText("Add the tool's name.")).toBeVisible()
  await dialog.getByRole('textbox', { name: 'Tool name' }).fill(' Notion ')
  await control({ rule: { on: 'POST /api/connectors/requests', status: 500 } })
  await dialog.getByRole('button', { name: 'Send request' }).click()
  await expect(page.getByText("We couldn't send your request. Try again in a moment.")).toBeVisible()
  await dialog.getByRole('button', { name: 'Send request' }).click()
  await expect(page.getByText('Request sent. Thanks for telling us about Notion.')).toBeVisible()

  await page.goto('/settings/mcp')
  await expect(page.getByRole('textbox', { name: 'Halvend MCP server URL' })).toHaveValue(/\/mcp$/)
  const disconnect = page.getByRole('button', { name: /^Disconnect / })
  await expect(disconnect.first()).toBeVisible()
  const count = await disconnect.count()
  await disconnect.first().click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Disconnect/ })
    .click()
  await expect(disconnect).toHaveCount(count - 1)
})
