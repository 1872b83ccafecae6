import { selectTriggerClassName } from '@/components/kit/forms/select'
import { Icons } from '@/components/kit/foundations/icons'
import { DropdownMenu } from '@/components/kit/overlays/dropdown-menu'
import { getDateRangeLabel } from '@/components/lists/date-range-label'
import { FilterSelect } from '@/components/lists/filter-select'
import { t, type TextKey } from '@/i18n'
import { VISIT_STATUS, type VisitStatus } from '@/services/visits'
import { DATE_RANGE_OPTIONS } from '@/utils/times/date-ranges'
import type { PatientLinkFilter, VisitsListFilters } from './use-visits-list-filters'

const VISIT_STATUS_LABELS: Record<VisitStatus, TextKey> = {
  [VISIT_STATUS.Pending]: 'visits.status.pending',
  [VISIT_STATUS.InProgress]: 'visits.status.inProgress',
  [VISIT_STATUS.Paused]: 'visits.status.paused',
  [VISIT_STATUS.Completed]: 'visits.status.completed',
}

const PATIENT_LINK_FILTERS: readonly PatientLinkFilter[] = ['linked', 'not-linked']

type VisitsFiltersProps = {
  filters: VisitsListFilters
  onChange: (changes: VisitsListFilters) => void
}

export const VisitsFilters = ({ filters, onChange }: VisitsFiltersProps) => (
  <>
    <StatusFilter value={filters.status ?? []} onChange={(status) => onChange({ status })} />
    <FilterSelect
      label={t('visits.filters.patient.label')}
      anyLabel={t('visits.filters.patient.any')}
      options={PATIENT_LINK_FILTERS}
      getOptionLabel={(option) => t(`visits.filters.patient.options.${option}`)}
      value={filters.patient}
      onChange={(patient) => onChange({ patient })}
    />
    <FilterSelect
      label={t('visits.filters.date.label')}
      anyLabel={t('visits.filters.date.any')}
      options={DATE_RANGE_OPTIONS}
      getOptionLabel={getDateRangeLabel}
      value={filters.date}
      onChange={(date) => onChange({ date })}
    />
  </>
)

type StatusFilterProps = {
  value: readonly VisitStatus[]
  onChange: (value: VisitStatus[] | undefined) => void
}

function StatusFilter({ value, onChange }: StatusFilterProps) {
  return (
    <DropdownMenu.Root modal={false}>
      <DropdownMenu.Trigger className={selectTriggerClassName('h-8')}>
        <span className="flex items-center gap-1">
          <span className="text-base-foreground-muted">{t('visits.filters.status.label')}:</span>
          {labelOf(value)}
        </span>
        <Icons.ChevronDown aria-hidden className="opacity-50" />
      </DropdownMenu.Trigger>
      <DropdownMenu.Content align="start" density="compact">
        {Object.values(VISIT_STATUS).map((status) => (
          <DropdownMenu.CheckboxItem
            key={status}
            checked={value.includes(status)}
            // Several may be chosen in one go.
            onSelect={(event) => event.preventDefault()}
            onCheckedChange={() => onChange(toggleStatusFilter(value, status))}
          >
            {t(VISIT_STATUS_LABELS[status])}
          </DropdownMenu.CheckboxItem>
        ))}
      </DropdownMenu.Content>
    </DropdownMenu.Root>
  )
}

function labelOf(statuses: readonly VisitStatus[]) {
  const [first] = statuses
  if (!first) return t('visits.filters.status.any')
  if (statuses.length > 1) return t('visits.filters.status.selected', { count: statuses.length })
  return t(VISIT_STATUS_LABELS[first])
}

function toggleStatusFilter(chosen: readonly VisitStatus[], toggled: VisitStatus): VisitStatus[] | undefined {
  const statuses = Object.values(VISIT_STATUS).filter(
    (status) => chosen.includes(status) !== (status === toggled),
  )
  return statuses.length > 0 ? statuses : undefined
}
