import { useState } from 'react'
import { beforeAll, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { keepDoubleClicksTogether } from '@/utils/focus-and-presses/double-clicks'
import { DropdownMenu } from './dropdown-menu'
import { Popover } from './popover'

beforeAll(keepDoubleClicksTogether)

test('a double click opens a menu, and leaves it open', async () => {
  await render(
    <>
      <DropdownMenu.Root>
        <DropdownMenu.Trigger>Start session</DropdownMenu.Trigger>
        <DropdownMenu.Content>
          <DropdownMenu.Item>In person</DropdownMenu.Item>
        </DropdownMenu.Content>
      </DropdownMenu.Root>
      <Popover.Root>
        <Popover.Trigger>Filter</Popover.Trigger>
        <Popover.Content>All patients</Popover.Content>
      </Popover.Root>
    </>,
  )
  await userEvent.dblClick(page.getByRole('button', { name: 'Filter' }))
  await expect.element(page.getByText('All patients')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await userEvent.dblClick(page.getByRole('button', { name: 'Start session' }))
  await expect.element(page.getByRole('menuitem')).toBeVisible()
})

test.each(['CheckboxItem', 'SwitchItem'] as const)('a double click leaves a menu’s %s on', async (kind) => {
  const Choice = DropdownMenu[kind]
  function Menu() {
    const [isGroup, setGroup] = useState(false)
    return (
      <DropdownMenu.Root>
        <DropdownMenu.Trigger>Start session</DropdownMenu.Trigger>
        <DropdownMenu.Content>
          <Choice checked={isGroup} onCheckedChange={setGroup} onSelect={(event) => event.preventDefault()}>
            Group session
          </Choice>
        </DropdownMenu.Content>
      </DropdownMenu.Root>
    )
  }
  await render(<Menu />)
  await userEvent.keyboard('{Tab}{Enter}')
  const choice = page.getByRole('menuitemcheckbox')
  await userEvent.dblClick(choice)
  await expect.element(choice).toBeChecked()
  await choice.click({ position: { x: 1, y: 1 } })
  await expect.element(choice).not.toBeChecked()
})
