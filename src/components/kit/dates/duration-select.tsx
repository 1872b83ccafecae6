import type { ComponentProps } from 'react'
import { t } from '@/i18n'
import { Select } from '../forms/select'

type DurationSelectProps<Minutes extends number> = {
  /** The lengths on offer, in minutes. */
  presets: readonly Minutes[]
  value: number
  onChange: (minutes: Minutes) => void
  disabled?: boolean
} & Pick<
  ComponentProps<typeof Select.Trigger>,
  'id' | 'size' | 'className' | 'aria-label' | 'aria-labelledby'
>

export function DurationSelect<Minutes extends number>({
  presets,
  value,
  onChange,
  disabled,
  ...triggerProps
}: DurationSelectProps<Minutes>) {
  return (
    <Select.Root
      value={String(value)}
      disabled={disabled}
      onValueChange={(chosen) => {
        const minutes = presets.find((preset) => String(preset) === chosen)
        if (minutes !== undefined) onChange(minutes)
      }}
    >
      <Select.Trigger {...triggerProps}>
        <Select.Value />
      </Select.Trigger>
      <Select.Content>
        {presets.map((minutes) => (
          <Select.Item key={minutes} value={String(minutes)}>
            {t('newVisit.durationMinutes', { count: minutes })}
          </Select.Item>
        ))}
      </Select.Content>
    </Select.Root>
  )
}
