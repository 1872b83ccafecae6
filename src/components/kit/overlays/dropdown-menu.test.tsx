import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { DropdownMenu } from './dropdown-menu'

test('a finger that begins to scroll on a menu’s button opens nothing, and its click opens the menu', async () => {
  await render(
    <DropdownMenu.Root>
      <DropdownMenu.Trigger>Start session</DropdownMenu.Trigger>
      <DropdownMenu.Content>
        <DropdownMenu.Item>In person</DropdownMenu.Item>
      </DropdownMenu.Content>
    </DropdownMenu.Root>,
  )
  const button = page.getByRole('button', { name: 'Start session' }).element()
  const touch = (type: string) =>
    button.dispatchEvent(new PointerEvent(type, { bubbles: true, cancelable: true, pointerType: 'touch' }))
  touch('pointerdown')
  touch('pointercancel')
  expect(button).toHaveAttribute('aria-expanded', 'false')
  touch('pointerdown')
  touch('click')
  await expect.element(page.getByRole('menuitem', { name: 'In person' })).toBeVisible()
})
