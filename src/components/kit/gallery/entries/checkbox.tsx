/*
 * Draws the checkbox in its on, off, partly on, invalid and disabled states, each beside a label.
 * The values are passed as defaults, so the checkboxes hold their own state and the entry keeps
 * none.
 */
import type { ComponentProps } from 'react'
import { Checkbox } from '../../forms/checkbox'
import { Label } from '../../forms/label'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'Checkbox',
  group: 'Forms',
  examples: {
    States: () => (
      <div className="grid gap-3 sm:grid-cols-2">
        <Example id="checkbox-on" label="Share the note with the care team" defaultChecked />
        <Example id="checkbox-off" label="Send a copy to the patient" />
        <Example id="checkbox-some" label="All sections" defaultChecked="indeterminate" />
        <Example id="checkbox-invalid" label="I accept the terms" aria-invalid />
        <Example id="checkbox-disabled" label="Disabled" disabled />
        <Example id="checkbox-disabled-on" label="Disabled, on" disabled defaultChecked />
      </div>
    ),
  },
}

/**
 * The id goes to both the checkbox and the label's `htmlFor`, which is what ties them together, so
 * it must be unique on the page. Everything except `label` is passed on to the checkbox.
 */
function Example({ id, label, ...props }: ComponentProps<typeof Checkbox> & { label: string }) {
  return (
    <div className="flex items-center gap-2.5">
      <Checkbox id={id} {...props} />
      <Label htmlFor={id} className="font-normal">
        {label}
      </Label>
    </div>
  )
}
