import type { ComponentProps } from 'react'
import { t } from '@/i18n'
import {
  SESSION_DURATION_PRESETS,
  toSessionDurationPreset,
  type SessionDurationPreset,
} from '@/utils/session-duration'
import { Select } from '../forms/select'

type DurationSelectProps = Omit<ComponentProps<typeof Select.Trigger>, 'value' | 'onChange' | 'children'> & {
  /** In minutes. */
  value: number
  onChange: (minutes: SessionDurationPreset) => void
}

/** How long a session takes. */
export function DurationSelect({ value, onChange, disabled, ...triggerProps }: DurationSelectProps) {
  return (
    <Select.Root
      value={String(value)}
      disabled={disabled}
      onValueChange={(minutes) => onChange(toSessionDurationPreset(Number(minutes)))}
    >
      <Select.Trigger {...triggerProps}>
        <Select.Value />
      </Select.Trigger>
      <Select.Content>
        {SESSION_DURATION_PRESETS.map((minutes) => (
          <Select.Item key={minutes} value={String(minutes)}>
            {t('newVisit.durationMinutes', { count: minutes })}
          </Select.Item>
        ))}
      </Select.Content>
    </Select.Root>
  )
}
