/*
 * Shows the date picker filled, empty, invalid and disabled. It's a controlled field, so each
 * example keeps its own date string in the local `Example`.
 */
import { useState, type ComponentProps } from 'react'
import { DatePicker } from '../../dates/date-picker'
import { Label } from '../../forms/label'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'DatePicker',
  group: 'Forms',
  examples: {
    'Typed or picked': () => (
      <div className="grid max-w-xs gap-4">
        <Example id="date-of-birth" label="Date of birth" dateAtFirst="1984-03-09" captionLayout="dropdown" />
        <Example id="next-visit" label="Next visit" dateAtFirst="" size="sm" />
        <Example id="wrong-date" label="Invalid" dateAtFirst="13/40/2024" size="sm" isInvalid />
        <Example id="closed-date" label="Disabled" dateAtFirst="2026-03-09" size="sm" isDisabled />
      </div>
    ),
  },
}

/**
 * `value` and `onChange` are left out because `Example` owns them; a caller gives only the
 * starting date.
 */
type ExampleProps = Omit<ComponentProps<typeof DatePicker>, 'value' | 'onChange'> & {
  label: string
  dateAtFirst: string
}

function Example({ id, label, dateAtFirst, ...props }: ExampleProps) {
  // The prop is read on first render only, so changing `dateAtFirst` later wouldn't move the date.
  // The string isn't checked here, which lets "13/40/2024" reach the picker as typed.
  const [date, setDate] = useState(dateAtFirst)
  return (
    <div className="grid gap-1.5">
      <Label htmlFor={id}>{label}</Label>
      <DatePicker id={id} value={date} onChange={setDate} {...props} />
    </div>
  )
}
