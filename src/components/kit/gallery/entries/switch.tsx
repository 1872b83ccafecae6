/*
 * Shows the switch on and off in two sizes, and again locked and disabled. Example holds the on
 * state, so the switches that accept input really toggle.
 */
import { useState, type ComponentProps } from 'react'
import { Switch } from '../../forms/switch'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Switch',
  group: 'Forms',
  examples: {
    Sizes: () => (
      <Row>
        <Example aria-label="Reminders" isOnAtFirst />
        <Example aria-label="Sounds" />
        <Example aria-label="Reminders, small" size="sm" isOnAtFirst />
        <Example aria-label="Sounds, small" size="sm" />
      </Row>
    ),
    'Locked, disabled': () => (
      <Row>
        <Example aria-label="Locked on" isLocked isOnAtFirst />
        <Example aria-label="Locked off" isLocked />
        <Example aria-label="Disabled on" disabled isOnAtFirst />
        <Example aria-label="Disabled off" disabled />
      </Row>
    ),
  },
}

/**
 * checked and onCheckedChange are left out because Example owns them. The remaining props are
 * spread last, so a caller who could pass either one would override the state and the switch would
 * stop following it.
 */
type ExampleProps = Omit<ComponentProps<typeof Switch>, 'checked' | 'onCheckedChange'> & {
  isOnAtFirst?: boolean
}

function Example({ isOnAtFirst = false, ...props }: ExampleProps) {
  const [isOn, setIsOn] = useState(isOnAtFirst)
  return <Switch checked={isOn} onCheckedChange={setIsOn} {...props} />
}
