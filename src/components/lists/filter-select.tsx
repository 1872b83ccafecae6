import { Select } from '@/components/kit/forms/select'

const ANY = 'any'

type FilterSelectProps<Option extends string> = {
  label: string
  /** Shown while nothing is chosen, and chosen to clear the filter. */
  anyLabel: string
  options: readonly Option[]
  getOptionLabel: (option: Option) => string
  value: Option | undefined
  onChange: (value: Option | undefined) => void
}

/** One choice out of a few that narrows a list. */
export const FilterSelect = <Option extends string>({
  label,
  anyLabel,
  options,
  getOptionLabel,
  value,
  onChange,
}: FilterSelectProps<Option>) => (
  <Select.Root
    value={value ?? ANY}
    onValueChange={(chosen) => onChange(options.find((option) => option === chosen))}
  >
    <Select.Trigger size="sm" aria-label={label}>
      <span className="flex min-w-0 items-center gap-1">
        <span className="text-base-foreground-muted">{label}:</span>
        <span className="truncate">{value === undefined ? anyLabel : getOptionLabel(value)}</span>
      </span>
    </Select.Trigger>
    <Select.Content>
      <Select.Item value={ANY}>{anyLabel}</Select.Item>
      {options.map((option) => (
        <Select.Item key={option} value={option}>
          {getOptionLabel(option)}
        </Select.Item>
      ))}
    </Select.Content>
  </Select.Root>
)
