/*
 * Follows one project through its creation, a change made in a second window, a rename in the
 * first and a search.
 */
import { expect, test } from './fixtures'

test('a project is created, found, and renamed without undoing what another window changed', async ({
  page,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/projects')
  await page.getByRole('button', { name: 'New project' }).first().click()
  const form = page.getByRole('dialog')
  await form.getByLabel('Name').fill('Diabetes outreach')
  await form.getByRole('button', { name: 'Create project' }).click()
  await expect(page.getByRole('heading', { name: 'Diabetes outreach' })).toBeVisible()

  const other = await page.context().newPage()
  await other.goto(page.url())
  await other.getByRole('button', { name: 'Edit project' }).click()
  await other.getByLabel(/Description/).fill('Calls in spring')
  await other.getByRole('button', { name: 'Save changes' }).click()
  await expect(other.getByRole('dialog')).toBeHidden()

  await page.getByRole('button', { name: 'Edit project' }).click()
  // The test never reloads this window, so the form has to come with the other window's
  // description; saving an old, empty one along with the new name would wipe it.
  await expect(form.getByLabel(/Description/)).toHaveValue('Calls in spring')
  await form.getByLabel('Name').fill('Diabetes calls')
  await form.getByRole('button', { name: 'Save changes' }).click()
  await expect(page.getByRole('heading', { name: 'Diabetes calls' })).toBeVisible()

  await page.getByRole('link', { name: 'All projects' }).click()
  // The c after the blank fits only the new name, and the case of the letters must not matter.
  await page.getByPlaceholder('Search projects').fill('diabetes c')
  await expect(page.getByRole('link', { name: /Diabetes calls/ })).toContainText('Calls in spring')
})
