import type { Page } from '@playwright/test'
import { expect, test } from './fixtures.ts'

const rail = (page: Page) => page.getByRole('complementary', { name: 'Section navigation' })

test.beforeEach(({ signIn }) => signIn('owner'))

test('every chat is found again, renamed and deleted with the keyboard alone', async ({ page }) => {
  await page.goto('/chat')
  const chats = rail(page)
  const chat = (name: string) => chats.getByRole('link', { name })
  await chats.getByRole('button', { name: 'Show more general chats' }).press('Enter')
  // The last page takes the button away; the focus stays in its section.
  await expect(chats.getByRole('button', { name: 'Show general chats' })).toBeFocused()

  const title = chats.getByRole('textbox', { name: 'Chat title' })
  const rename = async (from: string) => {
    await chats.getByRole('button', { name: `Chat options for ${from}` }).press('Enter')
    await expect(page.getByRole('menuitem', { name: 'Rename' })).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(title).toBeFocused()
  }
  await rename('Who takes ibuprofen?')
  await page.keyboard.type('Something else')
  await page.keyboard.press('Escape')
  await rename('Who takes ibuprofen?')
  await page.keyboard.type(' Ibuprofen & co ')
  await page.keyboard.press('Enter')
  await expect(chat('Ibuprofen & co')).toBeFocused()

  await page.keyboard.press('ControlOrMeta+k')
  await expect(page.getByRole('combobox')).toBeFocused()
  await page.keyboard.type('HELEN MARSH')
  await expect(page.getByRole('option').first()).toContainText('Readings and dizziness')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/\/chat\?chatId=\d+&patientId=\d+$/)
  // Its patient's chats unfold.
  await expect(chat('Readings and dizziness')).toHaveAttribute('aria-current', 'page')

  await page.locator('[data-slot=chat-page]').getByRole('textbox').last().pressSequentially('And lying?')
  await chats.getByRole('button', { name: 'Chat options for Readings and dizziness' }).press('Enter')
  await page.getByRole('menuitem', { name: 'Delete' }).press('Enter')
  await page.getByRole('button', { name: 'Delete chat' }).press('Enter')
  await expect(page).toHaveURL(/\/chat\?patientId=\d+$/)
  const unsent = page.getByRole('dialog').filter({ hasText: 'And lying?' })
  await unsent.getByRole('button', { name: 'Close' }).press('Enter')
  await expect(chat('Readings and dizziness')).toBeHidden()
  await page.reload()
  await expect(chat('Ibuprofen & co')).toBeVisible()
})

test('a chat is found however old it is', async ({ page }) => {
  await page.goto('/chat')
  await rail(page).getByRole('button', { name: 'Search chats' }).click()
  await page.getByRole('combobox').fill('Chen Gupta')
  await page.getByRole('option', { name: 'Chen Gupta' }).click()
  await expect(page).toHaveURL(/chatId=/)
})

test('the chats are hidden and shown again from the keyboard', async ({ page }) => {
  await page.goto('/chat')
  const hide = rail(page).getByRole('button', { name: 'Hide chats' })
  await hide.press('Enter')
  const show = page.getByRole('button', { name: 'Show chats' })
  await expect(show).toBeFocused()
  await show.press('Enter')
  await expect(hide).toBeFocused()
})

test('a list that is asked for too often tries once more by itself, beside one that works', async ({
  page,
  control,
}) => {
  await page.clock.install()
  await control({ rule: { on: 'GET /api/chats', status: 429, times: 0 } })
  await page.goto('/chat')
  const general = rail(page).getByRole('region', { name: 'General' })
  await expect(general.getByRole('alert')).toContainText('Too many requests. Retrying shortly…')
  await expect(rail(page).getByRole('link', { name: 'Helen Marsh' })).toBeVisible()
  await page.clock.runFor(30_000)
  await expect(general.getByRole('alert')).toContainText("Couldn't load these chats")
  await control({ release: {} })
  await general.getByRole('button', { name: 'Try again' }).click()
  await expect(general.getByRole('link', { name: 'Show me the practice in figures' })).toBeVisible()
})

test('on a phone the chats stand in a drawer, which makes room for the chosen one', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 700 })
  await page.goto('/chat')
  await page.getByRole('button', { name: 'Open chats' }).click()
  const drawer = page.getByRole('dialog', { name: 'Chat' })
  await drawer.getByRole('link', { name: 'Show me the practice in figures' }).click()
  await expect(page).toHaveURL(/chatId=/)
  await expect(drawer).toBeHidden()
})
