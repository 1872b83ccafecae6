import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { DropdownMenu } from './dropdown-menu'

async function renderMenu() {
  await render(
    <DropdownMenu.Root>
      <DropdownMenu.Trigger>Start session</DropdownMenu.Trigger>
      <DropdownMenu.Content>
        <DropdownMenu.Item>In person</DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>,
  )
  return page.getByRole('button', { name: 'Start session' })
}

const entry = page.getByRole('menuitem', { name: 'In person' })

test('a finger that begins to scroll on a menu’s button opens nothing, and its click opens the menu', async () => {
  const button = (await renderMenu()).element()
  const touch = (type: string) =>
    button.dispatchEvent(
      new PointerEvent(type, { bubbles: true, cancelable: true, pointerType: 'touch', detail: 1 }),
    )
  touch('pointerdown')
  touch('pointercancel')
  expect(button).toHaveAttribute('aria-expanded', 'false')
  touch('pointerdown')
  touch('click')
  await expect.element(entry).toBeVisible()
})

test('a screen reader opens a menu with a click alone, also after the mouse', async () => {
  const button = await renderMenu()
  await button.click()
  await expect.element(entry).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(entry).not.toBeInTheDocument()
  button.element().dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await expect.element(entry).toBeVisible()
})
