import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { keepDoubleClicksTogether } from '@/utils/focus-and-presses/double-clicks'
import { DropdownMenu } from './dropdown-menu'
import { Popover } from './popover'

test('a double click opens a menu, and leaves it open', async () => {
  keepDoubleClicksTogether()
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
