import { expect, test } from './fixtures.ts'

test.beforeEach(({ signIn }) => signIn('owner'))

test('whom the search does not find is created, once the form is right, and belongs to the visit', async ({
  page,
}) => {
  await page.goto('/visits/110')
  await page.getByRole('button', { name: 'Patient options' }).click()
  await page.getByRole('menuitem', { name: 'Change patient' }).click()
  await page.getByRole('combobox', { name: 'Select patient' }).click()
  await page.keyboard.type('Nadia van Dyke')
  await page.getByRole('option', { name: 'Create patient "Nadia van Dyke"' }).click()

  const form = page.getByRole('dialog', { name: 'New patient' })
  await expect(form.getByRole('textbox', { name: 'Last name' })).toHaveValue('van Dyke')
  const birth = form.getByRole('textbox', { name: 'Date of birth' })
  await birth.fill('01/01/2999')
  await form.getByRole('button', { name: 'Save patient' }).click()
  await expect(birth).toHaveAccessibleDescription('Date cannot be in the future.')
  await birth.fill('02/29/1984')
  await form.getByRole('button', { name: 'Save patient' }).click()

  await expect(form).toBeHidden()
  await expect(page.getByRole('main').getByText('Nadia van Dyke').filter({ visible: true })).toBeVisible()
})
