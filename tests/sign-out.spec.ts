import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const loginHeading = (page: Page) => page.getByRole('heading', { name: 'Welcome back' })

async function signOut(page: Page, name = 'Olivia Reyes') {
  await page.getByRole('button', { name }).click()
  await page.getByRole('menuitem', { name: 'Sign out' }).click()
  await page.getByRole('button', { name: 'Yes' }).click()
}

async function signInByForm(page: Page, name: string) {
  await page.getByLabel('Email', { exact: true }).first().fill(`${name}@demo.example`)
  await page.getByLabel('Password', { exact: true }).fill('Local-pass-1')
  await page.getByRole('button', { name: 'Sign in', exact: true }).click()
}

test('a sign-out that the backend does not answer leaves at once and lets nobody back in', async ({
  page,
  context,
  control,
  signIn,
}) => {
  await signIn('owner')
  await page.goto('/visits/110')
  await expect(page.getByRole('main')).toContainText('Helen')
  await control({ rule: { on: 'POST /api/auth/logout', hold: true, times: 0 } })
  await signOut(page)
  await expect(loginHeading(page)).toBeVisible({ timeout: 3_000 })

  await page.goBack()
  await expect(loginHeading(page)).toBeVisible()
  const otherTab = await context.newPage()
  await otherTab.goto('/visits/110')
  await expect(loginHeading(otherTab)).toBeVisible()

  await signInByForm(page, 'solo')
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
  await control({ release: {} })
  await page.reload()
  await expect(page.getByRole('button', { name: 'Grace Whitfield' })).toBeVisible()
})
