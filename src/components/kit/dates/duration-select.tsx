import { useState, type ComponentProps } from 'react'
import { t } from '@/i18n'
import { SESSION_DURATION_PRESETS } from '@/utils/times/session-duration'
import { Select } from '../forms/select'

type DurationSelectProps = Omit<ComponentProps<typeof Select.Trigger>, 'value' | 'onChange' | 'children'> & {
  /** In minutes. */
  value: number
  onChange: (minutes: number) => void
}

/** How long a session takes. One that has another length than those offered can keep it. */
export function DurationSelect({ value, onChange, disabled, ...triggerProps }: DurationSelectProps) {
  const [firstValue] = useState(value)
  const lengths = new Set([...SESSION_DURATION_PRESETS, firstValue, value])
  return (
    <Select.Root
      value={String(value)}
      disabled={disabled}
      onValueChange={(minutes) => onChange(Number(minutes))}
    >
      <Select.Trigger {...triggerProps}>
        <Select.Value />
      </Select.Trigger>
      <Select.Content>
        {[...lengths]
          .toSorted((a, b) => a - b)
          .map((minutes) => (
            <Select.Item key={minutes} value={String(minutes)}>
              {t('newVisit.durationMinutes', { count: minutes })}
            </Select.Item>
          ))}
      </Select.Content>
    </Select.Root>
  )
}
