/*
 * Shows a radio group in a column, and in a row while disabled. Both come from one Example, which
 * starts with the same choice selected and lets the group keep track of it.
 */
import { Label } from '../../forms/label'
import { RadioGroup } from '../../forms/radio-group'
import type { GalleryEntry } from '../entries'

export const entry: GalleryEntry = {
  name: 'RadioGroup',
  group: 'Forms',
  examples: {
    'In a column': () => <Example name="column" />,
    'In a row, disabled': () => <Example name="row" className="flex-row gap-6" disabled />,
  },
}

/**
 * These texts serve as key, value and visible label alike. The group's defaultValue must be one of
 * them, or nothing starts selected.
 */
const visitTypes = ['In person', 'Telehealth', 'Dictation']

/**
 * name prefixes the ids, giving "column-Telehealth" and "row-Telehealth". Without it, a label in
 * the second group would point at the radio in the first.
 */
function Example({ name, className, disabled }: { name: string; className?: string; disabled?: boolean }) {
  return (
    <RadioGroup.Root
      defaultValue="Telehealth"
      aria-label={`Visit type, ${name}`}
      className={className}
      disabled={disabled}
    >
      {visitTypes.map((visitType) => (
        <div key={visitType} className="flex items-center gap-2.5">
          <RadioGroup.Item value={visitType} id={`${name}-${visitType}`}>
            <RadioGroup.Indicator />
          </RadioGroup.Item>
          <Label htmlFor={`${name}-${visitType}`} className="font-normal">
            {visitType}
          </Label>
        </div>
      ))}
    </RadioGroup.Root>
  )
}
