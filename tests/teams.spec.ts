/*
 * Follows teams from their founding through invitations, roles and removals to a former clinic,
 * with several answers refused or lost on purpose. Founding takes two steps, `fillTeam` and then
 * `signTeam`, and tests stop between them to change something. What other people do is written
 * straight into the backend's state through `control`. An open page learns of it when it asks
 * again, either through a `visibilitychange` event or with its next request.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

/**
 * Several messages can be on screen at once, so the first that matches is enough. The check comes
 * back as a promise and has no effect unless it is awaited.
 */
const toast = (page: Page, text: string | RegExp) =>
  expect(page.locator('[data-sonner-toast]').filter({ hasText: text }).first()).toBeVisible()

/**
 * The click toggles the box, where `check` would leave it ticked. This therefore belongs on a page
 * whose box is still empty, and a second call would take the agreement back.
 */
async function signTeam(page: Page) {
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: 'Start team' }).click()
}

/**
 * The form starts with one address field, so a further one is added from the second address on:
 * three addresses press "Add another" twice. Existing entries are overwritten, which lets a test
 * call this again after the form was refused. It does not wait for the next page.
 */
async function fillTeam(page: Page, emails: string[]) {
  await page.getByRole('textbox', { name: 'Team name' }).fill('Riverside')
  for (const [index, email] of emails.entries()) {
    if (index > 0) await page.getByRole('button', { name: 'Add another' }).click()
    await page.getByRole('textbox', { name: 'Email' }).nth(index).fill(email)
  }
  await page.getByRole('button', { name: 'Continue to sign the BAA' }).click()
}

test('a clinician founds a team, and learns which invitations did not go out', async ({
  page,
  signIn,
  control,
  log,
}) => {
  await signIn('solo')
  // There is nothing to confirm without a filled form, so this address has to lead to the start of
  // the founding.
  await page.goto('/team/confirm')
  await expect(page).toHaveURL(/\/team\/new/)
  await fillTeam(page, ['solo@demo.example'])
  await expect(page.getByText("That's your own email. You're already on the team.")).toBeVisible()
  await page.getByRole('textbox', { name: 'Email' }).fill('one@clinic.example')
  await fillTeam(page, ['one@clinic.example', 'two@clinic.example', 'three@clinic.example'])

  await expect(page.getByRole('heading', { name: 'Sign the BAA for Riverside' })).toBeVisible()
  // Going back must keep the entries, and the third address shows that the added fields are kept
  // too.
  await page.getByRole('button', { name: 'Back' }).click()
  await expect(page.getByRole('textbox', { name: 'Email' }).nth(2)).toHaveValue('three@clinic.example')
  await page.getByRole('button', { name: 'Continue to sign the BAA' }).click()
  await expect(page.getByRole('button', { name: 'Start team' })).toBeVisible()

  // A session that expires here costs a sign-in, and nothing of the team.
  await control({ set: { path: 'sessions', value: null } })
  // Makes the open page ask the backend again, so that it notices the lost session without a
  // click.
  await page.evaluate(() => dispatchEvent(new Event('visibilitychange')))
  await page.getByLabel('Email', { exact: true }).first().fill('solo@demo.example')
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()

  // The box has not been ticked yet, so this has to bring up the message and not found the team.
  await page.getByRole('button', { name: 'Start team' }).click()
  await expect(page.getByText('Accept the agreement to start the team.')).toBeVisible()
  const invitation = 'POST /api/team/invitations'
  await control(
    { rule: { on: invitation, code: 'already_team_member' } },
    { rule: { on: invitation, status: 500 } },
  )
  // Three invitations go out against two prepared refusals: one person counts as a member already,
  // one request fails, and the third gets through. Hence one sent, two not, and a single mail in
  // the log.
  await signTeam(page)
  await toast(
    page,
    "Riverside is ready, but 2 invitations didn't go out. Send them again from Settings › Team",
  )
  await expect(page).toHaveURL(/\/team\/ready/)
  for (const text of [
    'Already in the team',
    "Couldn't be sent",
    '1 invitation sent.',
    "2 invitations didn't go out.",
  ])
    await expect(page.getByText(text, { exact: true })).toBeVisible()
  expect(await log('kind=mail')).toHaveLength(1)
  // Whoever has a team by now is led away from the founding page.
  await page.goto('/team/new')
  await expect(page).toHaveURL(/\/$/)
})

test('the first page of a team stands on its ground to the end, also in a low window', async ({
  page,
  signIn,
}) => {
  // The window is low on purpose, so that the page is taller than what can be seen.
  await page.setViewportSize({ width: 1000, height: 520 })
  await signIn('solo')
  await page.goto('/team/new')
  const last = page.getByRole('button', { name: 'Continue alone' })
  const groundBelow = () =>
    last.evaluate((button) => {
      // Measures how far the last child of `main` reaches below the button. A ground that ends at
      // 560 under a button that ends at 540 gives 20. If there is none, 0 is taken, and the result
      // is negative for a button below the window's upper edge, so the test fails.
      const ground = button.closest('main')?.lastElementChild?.getBoundingClientRect()
      return (ground?.bottom ?? 0) - button.getBoundingClientRect().bottom
    })
  await expect.poll(groundBelow).toBeGreaterThan(0)
})

test('a team whose answer was lost is not created twice, and its invitations go out', async ({
  page,
  signIn,
  control,
  log,
}) => {
  await signIn('solo')
  await page.goto('/team/new')
  await fillTeam(page, ['one@clinic.example'])
  // Nor can the page ask at once what became of it.
  await control(
    { rule: { on: 'GET /api/me', status: 429, times: 0 } },
    { rule: { on: 'POST /api/team', lose: true } },
  )
  await signTeam(page)
  await toast(page, 'Something went wrong. Try again in a moment.')
  // The page can ask about its user again, and so can find out that the team exists.
  await control({ release: {} })
  // The button is pressed directly because the box is ticked from the first attempt. `signTeam`
  // would untick it.
  await page.getByRole('button', { name: 'Start team' }).click()
  await expect(page).toHaveURL(/\/team\/ready/)
  await expect(page.getByText('1 invitation sent.')).toBeVisible()
  // The lost request was logged although its answer did not arrive. A count of one therefore shows
  // that the second press sent no other.
  expect(await log('on=POST /api/team')).toHaveLength(1)
})

test('who joins a clinic while founding one is told so, and owns nothing', async ({
  page,
  signIn,
  control,
}) => {
  await signIn('invited')
  await page.goto('/team/new')
  await fillTeam(page, ['one@clinic.example'])
  const me = await (await page.request.get('/api/me')).json()
  // The person becomes a member of another team while the form is open, so the page still believes
  // that they have none.
  await control({ set: { path: `users/${me.data.id}`, value: { team_id: 1, team_role: 'clinician' } } })
  await signTeam(page)
  await toast(page, "You're already in Riverside Clinic.")
  await expect(page).toHaveURL(/\/$/)
})

/** Somebody comes back to the window, which asks anew what others may have changed. */
const lookAgain = (page: Page) =>
  page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))

test('an owner changes a role, and the open page of the member follows, as does that of the owner', async ({
  page,
  browser,
  baseURL,
  signIn,
  control,
}) => {
  // A page made from the browser gets a context of its own, so the two people do not share
  // cookies. The base address has to be handed over because this context is not the one that the
  // fixtures set up.
  const colleague = await browser.newPage({ baseURL })
  await signIn('clinician', colleague)
  await colleague.goto('/visits')
  await expect(colleague).toHaveTitle(/Sessions|Scribe|Halvend/)

  await signIn('owner')
  await page.goto('/settings/teams')
  const role = page.getByRole('combobox', { name: 'Role of Daniel Brandt' })
  await role.click()
  await page.getByRole('option', { name: 'IT admin' }).click()
  const dialog = page.getByRole('dialog', { name: 'Make Daniel Brandt an IT admin?' })
  // A list of texts is compared in number and order, so an additional right in the dialog would
  // fail here.
  await expect(dialog.getByRole('listitem')).toHaveText([
    'Invite and remove members, and change roles',
    'Record sessions and see the patients on their caseload',
  ])
  await dialog.getByRole('button', { name: 'Make IT admin' }).click()
  await expect(role).toHaveText('IT admin')

  await lookAgain(colleague)
  // The new role has no place on the sessions page, so the colleague is moved to the settings
  // without a reload.
  await expect(colleague).toHaveURL(/\/settings/)
  // Opened by hand and therefore closed by hand, which ends its context as well.
  await colleague.close()

  // Another owner removes the member.
  await control({ set: { path: 'team_members/4', value: null } })
  await lookAgain(page)
  await expect(role).toHaveCount(0)
})

test('members are invited, uninvited and removed by those who may', async ({ page, signIn, control }) => {
  await signIn('admin')
  await page.goto('/settings/teams')
  // Finds a list entry by a text that matches in full, be it the name of a member or the address
  // of somebody invited.
  const row = (name: string) =>
    page.getByRole('listitem').filter({ has: page.getByText(name, { exact: true }) })
  await expect(row('Priya Nair')).toContainText('You')
  // An admin gets no buttons for the owner. The line before has waited for the list, so the zero
  // is not that of an empty page.
  await expect(row('Olivia Reyes').getByRole('button')).toHaveCount(0)

  await page.getByRole('button', { name: 'Invite', exact: true }).click()
  const dialog = page.getByRole('dialog', { name: 'Invite to Riverside Clinic' })
  await dialog.getByRole('textbox', { name: 'Email' }).fill('clinician@demo.example')
  await dialog.getByRole('combobox', { name: 'Role' }).click()
  await expect(page.getByRole('option')).toHaveCount(3)
  // Closes the list of roles and leaves the dialog open, where the test goes on.
  await page.keyboard.press('Escape')
  await dialog.getByRole('button', { name: 'Send invitation' }).click()
  await expect(dialog.getByText('This person is already in the team.')).toBeVisible()
  await dialog.getByRole('textbox', { name: 'Email' }).fill('new.colleague@clinic.example')
  await dialog.getByRole('button', { name: 'Send invitation' }).click()
  await expect(dialog).toBeHidden()
  await expect(row('new.colleague@clinic.example')).toContainText('Invited by Priya Nair')

  await page.getByRole('button', { name: 'Revoke the invitation to new.colleague@clinic.example' }).click()
  await page.getByRole('button', { name: 'Revoke invitation' }).click()
  await expect(row('new.colleague@clinic.example')).toHaveCount(0)

  await control({ rule: { on: 'DELETE /api/team/members/*', status: 500 } })
  await page.getByRole('button', { name: 'Remove Daniel Brandt' }).click()
  // The same button is used twice: the dialog has to stay open after the failed attempt.
  const remove = page.getByRole('dialog').getByRole('button', { name: 'Remove Daniel Brandt' })
  await remove.click()
  await toast(page, "We couldn't remove Daniel Brandt. Try again")
  // Another window was quicker.
  await control({ set: { path: 'team_members/4', value: null } })
  // The member is gone by now, and the backend has nobody to remove. The page must take that as
  // done and drop the entry.
  await remove.click()
  await expect(row('Daniel Brandt')).toHaveCount(0)

  // Changes the account without going through the sign-out, which is not the subject here.
  await page.context().clearCookies()
  await signIn('owner')
  await page.goto('/settings/teams')
  await page.getByRole('button', { name: 'Edit Team name' }).click()
  // The spaces at both ends have to go and the symbol has to stay. A space left at the end would
  // stand before the full stop in the sentence checked below.
  await page.getByRole('textbox', { name: 'Team name' }).fill(' Riverside ♀ Care ')
  await page.keyboard.press('Enter')
  await expect(page.getByText("You're the Owner of Riverside ♀ Care.")).toBeVisible()
  // The field closes with Enter, and the focus returns to the button that opened it, so that
  // keyboard users keep their place.
  await expect(page.getByRole('button', { name: 'Edit Team name' })).toBeFocused()
  const access = page.getByRole('switch', { name: 'Clinicians see every patient' })
  await access.click()
  await toast(page, 'Clinicians now see every patient.')
  await expect(access).toBeChecked()
})

test('a former clinic is deleted and kept again, and who works alone is offered a team', async ({
  page,
  signIn,
}) => {
  await signIn('ended')
  await page.goto('/settings/teams')
  await page.getByRole('button', { name: 'Delete permanently' }).click()
  await page.getByRole('button', { name: 'Schedule deletion' }).click()
  // The way back is offered in two places, and the first of them is used.
  await expect(page.getByRole('button', { name: 'Cancel deletion' })).toHaveCount(2)
  await page.getByRole('button', { name: 'Cancel deletion' }).first().click()
  await expect(page.getByRole('button', { name: 'Delete permanently' })).toBeVisible()
  await page.getByRole('link', { name: 'Create your team' }).click()
  await expect(page.getByRole('heading', { name: 'Create your team' })).toBeVisible()
  // Leaves the founding without a team, which must end on the start page.
  await page.getByRole('button', { name: 'Continue alone' }).click()
  await expect(page).toHaveURL(/\/$/)
})
