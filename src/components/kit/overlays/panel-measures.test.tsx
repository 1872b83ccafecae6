import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import '../foundations/theme.css'
import { keepMeasuresToPanels } from './panel-measures'
import { Popover } from './popover'

test('a panel is as wide as its button, and what stands in it inherits no measure', async () => {
  keepMeasuresToPanels()
  const screen = await render(
    <Popover.Root defaultOpen>
      <Popover.Trigger style={{ width: 321 }}>Open</Popover.Trigger>
      <Popover.Content className="w-(--radix-popover-trigger-width)">
        <p>Inside</p>
      </Popover.Content>
    </Popover.Root>,
  )
  await expect.element(screen.getByRole('dialog')).toHaveStyle({ width: '321px' })
  const inside = getComputedStyle(screen.getByText('Inside').element())
  expect(inside.getPropertyValue('--radix-popover-trigger-width')).toBe('')
})
