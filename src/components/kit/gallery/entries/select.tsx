/*
 * Shows the select in its sizes and disabled, each with the same menu. Example splits its props
 * between two parts: the value and disabled go to the root, the rest to the trigger.
 */
import type { ComponentProps } from 'react'
import { Select } from '../../forms/select'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Select',
  group: 'Forms',
  examples: {
    // The third example has no defaultValue, so it shows the placeholder. The others start on
    // "soap", which must match the value of an item in the menu.
    Sizes: () => (
      <Row>
        <Example size="sm" aria-label="Small" defaultValue="soap" />
        <Example aria-label="Default" defaultValue="soap" />
        <Example size="md" aria-label="Medium" />
        <Example aria-label="Disabled" defaultValue="soap" disabled />
      </Row>
    ),
  },
}

/**
 * Picking from the real components keeps these props in step with the kit when its types change.
 */
type ExampleProps = Pick<ComponentProps<typeof Select.Root>, 'defaultValue' | 'disabled'> &
  Pick<ComponentProps<typeof Select.Trigger>, 'size' | 'aria-label'>

/**
 * The menu holds one item of each kind: plain, with a description, locked with a label, and
 * disabled.
 */
function Example({ defaultValue, disabled, ...triggerProps }: ExampleProps) {
  return (
    <Select.Root defaultValue={defaultValue} disabled={disabled}>
      <Select.Trigger {...triggerProps}>
        <Select.Value placeholder="Choose a template" />
      </Select.Trigger>
      <Select.Content>
        <Select.Group>
          <Select.Label>Yours</Select.Label>
          <Select.Item value="soap">SOAP note</Select.Item>
          <Select.Item value="intake" description="History, medication, allergies and a first plan">
            Intake
          </Select.Item>
        </Select.Group>
        <Select.Separator />
        <Select.Group>
          <Select.Label>From your team</Select.Label>
          <Select.Item value="discharge" isLocked lockedLabel="Pro">
            Discharge letter
          </Select.Item>
          <Select.Item value="referral" disabled>
            Referral
          </Select.Item>
        </Select.Group>
      </Select.Content>
    </Select.Root>
  )
}
