import type { Page } from '@playwright/test'

export const PASSWORD = 'Local-pass-1'

export async function signInByForm(page: Page, name: string, password = PASSWORD) {
  await page.getByLabel('Email', { exact: true }).first().fill(`${name}@demo.example`)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
}
