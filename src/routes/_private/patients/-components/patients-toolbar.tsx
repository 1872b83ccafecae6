import { ListFilters } from '@/components/lists/list-filters'
import { ListSearchField } from '@/components/lists/list-search-field'
import { t } from '@/i18n'
import { PatientFilterSelects } from './patient-filter-selects'
import { PATIENTS_ROUTE_ID, type PatientsSearchState } from './patients-search'
import { PatientsViewSwitch } from './patients-view-switch'

type PatientsToolbarProps = { search: PatientsSearchState; canFilterScope: boolean }

export function PatientsToolbar({ search, canFilterScope }: PatientsToolbarProps) {
  const { filters, activeFiltersCount, changeSearch, clearFilters, view, changeView } = search
  return (
    <div className="flex flex-wrap items-center gap-2 md:rounded-xl md:border md:border-base-border md:bg-base-background md:p-2 @4xl/page:flex-nowrap">
      <ListSearchField
        path={PATIENTS_ROUTE_ID}
        placeholder={t('patients.search.placeholder')}
        className="w-auto flex-1 md:w-auto @xl/page:min-w-44"
      />
      <ListFilters
        activeCount={activeFiltersCount}
        onClearFilters={clearFilters}
        // On a line of their own until there is room for all.
        className="order-last min-w-0 basis-full flex-wrap gap-2 *:min-w-0 @xl/page:flex @4xl/page:order-none @4xl/page:basis-auto @4xl/page:flex-nowrap"
      >
        <PatientFilterSelects filters={filters} canFilterScope={canFilterScope} onChange={changeSearch} />
      </ListFilters>
      <PatientsViewSwitch view={view} onViewChange={changeView} />
    </div>
  )
}
