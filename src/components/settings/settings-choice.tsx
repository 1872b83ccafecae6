import type { ReactNode } from 'react'
import { Select } from '@/components/kit/forms/select'

type SettingsChoiceProps<Value extends string> = {
  label: string
  value: Value
  options: readonly { value: Value; text: ReactNode }[]
  isDisabled?: boolean
  onChange: (value: Value) => void
}

/** One setting out of a few: across the row on phones, of one width elsewhere. */
export const SettingsChoice = <Value extends string>({
  label,
  value,
  options,
  isDisabled,
  onChange,
}: SettingsChoiceProps<Value>) => (
  <Select.Root
    value={value}
    disabled={isDisabled}
    onValueChange={(chosen) => {
      const option = options.find((known) => known.value === chosen)
      if (option) onChange(option.value)
    }}
  >
    <Select.Trigger size="sm" aria-label={label} className="w-full md:w-48">
      <Select.Value />
    </Select.Trigger>
    <Select.Content>
      {options.map((option) => (
        <Select.Item key={option.value} value={option.value}>
          {option.text}
        </Select.Item>
      ))}
    </Select.Content>
  </Select.Root>
)
