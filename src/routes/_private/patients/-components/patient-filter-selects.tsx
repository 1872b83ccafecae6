import { getDateRangeLabel } from '@/components/lists/date-range-label'
import { FilterSelect } from '@/components/lists/filter-select'
import { t } from '@/i18n'
import { DATE_RANGE_OPTIONS } from '@/utils/times/date-ranges'
import type { PatientFilters, PatientScope, SessionsCountRange } from './patients-search'

const SESSIONS_COUNT_OPTIONS: readonly SessionsCountRange[] = [
  'none',
  'one-to-three',
  'four-to-ten',
  'more-than-ten',
]
const SCOPE_OPTIONS: readonly PatientScope[] = ['mine', 'unassigned']

type PatientFilterSelectsProps = {
  filters: PatientFilters
  /** Only for those who see more than their own patients. */
  canFilterScope: boolean
  onChange: (changes: PatientFilters) => void
}

export function PatientFilterSelects({ filters, canFilterScope, onChange }: PatientFilterSelectsProps) {
  return (
    <>
      <FilterSelect
        label={t('patients.filters.lastSession.label')}
        anyLabel={t('patients.filters.lastSession.any')}
        options={DATE_RANGE_OPTIONS}
        getOptionLabel={getDateRangeLabel}
        value={filters.lastSession}
        onChange={(lastSession) => onChange({ lastSession })}
      />
      <FilterSelect
        label={t('patients.filters.sessions.label')}
        anyLabel={t('patients.filters.sessions.any')}
        options={SESSIONS_COUNT_OPTIONS}
        getOptionLabel={(option) => t(`patients.filters.sessions.options.${option}`)}
        value={filters.sessions}
        onChange={(sessions) => onChange({ sessions })}
      />
      {canFilterScope && (
        <FilterSelect
          label={t('patients.filters.scope.label')}
          anyLabel={t('patients.filters.scope.all')}
          options={SCOPE_OPTIONS}
          getOptionLabel={(option) => t(`patients.filters.scope.options.${option}`)}
          value={filters.scope}
          onChange={(scope) => onChange({ scope })}
        />
      )}
    </>
  )
}
