import type { ComponentProps } from 'react'
import { Select } from '@/components/kit/forms/select'
import { t } from '@/i18n'
import { TEAM_ROLE_OPTIONS } from '@/services/teams'
import type { TeamRole } from '@/services/users'

type TeamRoleSelectProps = Omit<ComponentProps<typeof Select.Trigger>, 'value' | 'onChange'> & {
  /** The roles that may be given. */
  roles: readonly TeamRole[]
  value: TeamRole
  hasDescriptions?: boolean
  onChange: (role: TeamRole) => void
}

export function TeamRoleSelect({
  roles,
  value,
  hasDescriptions = false,
  onChange,
  disabled,
  ...trigger
}: TeamRoleSelectProps) {
  const options = TEAM_ROLE_OPTIONS.filter((option) => roles.includes(option.value))
  return (
    <Select.Root
      value={value}
      disabled={disabled}
      onValueChange={(chosen) => {
        const option = options.find((known) => known.value === chosen)
        if (option && option.value !== value) onChange(option.value)
      }}
    >
      <Select.Trigger {...trigger}>
        <Select.Value />
      </Select.Trigger>
      <Select.Content className="max-w-80">
        {options.map((option) => (
          <Select.Item
            key={option.value}
            value={option.value}
            description={hasDescriptions ? t(option.descriptionKey) : undefined}
          >
            {t(option.labelKey)}
          </Select.Item>
        ))}
      </Select.Content>
    </Select.Root>
  )
}
