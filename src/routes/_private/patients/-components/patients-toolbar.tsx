import { FilterSheet } from '@/components/lists/filter-sheet'
import { ListSearchField } from '@/components/lists/list-search-field'
import { t } from '@/i18n'
import { PatientFilterSelects } from './patient-filter-selects'
import { PATIENTS_ROUTE_ID, type PatientsSearchState } from './patients-search'
import { PatientsViewSwitch } from './patients-view-switch'

type PatientsToolbarProps = { search: PatientsSearchState; canFilterScope: boolean }

export function PatientsToolbar({ search, canFilterScope }: PatientsToolbarProps) {
  const { filters, activeFiltersCount, changeSearch, clearFilters, view, changeView } = search
  const selects = { filters, canFilterScope, onChange: changeSearch }
  return (
    <div className="flex flex-wrap items-center gap-2 lg:flex-nowrap md:rounded-xl md:border md:border-base-border md:bg-base-background md:p-2">
      <ListSearchField
        path={PATIENTS_ROUTE_ID}
        placeholder={t('patients.search.placeholder')}
        className="w-auto flex-1 md:w-auto md:min-w-56"
      />
      <FilterSheet activeCount={activeFiltersCount} onClearFilters={clearFilters}>
        <PatientFilterSelects layout="stacked" {...selects} />
      </FilterSheet>
      <PatientFilterSelects {...selects} />
      <PatientsViewSwitch view={view} onViewChange={changeView} />
    </div>
  )
}
