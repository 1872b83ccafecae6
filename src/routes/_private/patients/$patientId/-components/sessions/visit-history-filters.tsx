import { getDateRangeLabel } from '@/components/lists/date-range-label'
import { FilterSelect } from '@/components/lists/filter-select'
import { VISIT_TYPE_NAME } from '@/components/patients/visit-type-name'
import { t } from '@/i18n'
import { VISIT_TYPE } from '@/services/visits'
import { DATE_RANGE_OPTIONS } from '@/utils/times/date-ranges'
import type { VisitHistoryFilters as Filters } from './visit-history-search'

type VisitHistoryFiltersProps = { filters: Filters; onChange: (changes: Filters) => void }

export const VisitHistoryFilters = ({ filters, onChange }: VisitHistoryFiltersProps) => (
  <>
    <FilterSelect
      label={t('patients.sessions.filters.date.label')}
      anyLabel={t('patients.sessions.filters.date.any')}
      options={DATE_RANGE_OPTIONS}
      getOptionLabel={getDateRangeLabel}
      value={filters.sessionsDate}
      onChange={(sessionsDate) => onChange({ sessionsDate })}
    />
    <FilterSelect
      label={t('patients.sessions.filters.type.label')}
      anyLabel={t('patients.sessions.filters.type.any')}
      options={Object.values(VISIT_TYPE)}
      getOptionLabel={(type) => t(VISIT_TYPE_NAME[type])}
      value={filters.sessionsType}
      onChange={(sessionsType) => onChange({ sessionsType })}
    />
  </>
)
