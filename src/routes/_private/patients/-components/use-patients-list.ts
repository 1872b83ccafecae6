import { LIST_STATE, usePagedList } from '@/components/lists/use-paged-list'
import { usePageSearchParam } from '@/components/lists/use-page-search-param'
import { usePaginatedSearchText } from '@/components/lists/use-paginated-search-text'
import { useToday } from '@/hooks/use-now'
import { usePatientList } from '@/services/patients'
import { useClinicPatientAccess } from '@/services/teams'
import { getPatientsEmptyReason } from './patients-empty-reason'
import { PATIENT_SORT_PARAM, useRememberedPatientSort } from './patient-sort'
import { buildPatientsFilter, PATIENTS_ROUTE_ID, usePatientsSearch } from './patients-search'

/** One page of the patients that the address asks for. */
export function usePatientsList() {
  const { data: access } = useClinicPatientAccess()
  const seesEveryPatient = access?.seesEveryPatient
  const search = usePatientsSearch(seesEveryPatient === true)
  const { page, changePage, leaveEmptyPage } = usePageSearchParam(PATIENTS_ROUTE_ID)
  const { searchText } = usePaginatedSearchText(PATIENTS_ROUTE_ID)
  const { sort, rememberSort } = useRememberedPatientSort(search.sort)
  const name = searchText.trim()
  const query = usePatientList({
    page,
    sort: PATIENT_SORT_PARAM[sort],
    filter: buildPatientsFilter({ ...search.filters, name }, useToday()),
  })
  const list = usePagedList({ query, page, onOutOfRange: leaveEmptyPage })
  return {
    ...list,
    search,
    emptyReason:
      list.listState === LIST_STATE.Empty
        ? getPatientsEmptyReason({ ...search.filters, name, isCaseloadOnly: seesEveryPatient === false })
        : null,
    changePage,
    sort,
    changeSort: (chosen: typeof sort) => {
      rememberSort(chosen)
      search.changeSearch({ sort: chosen })
    },
  }
}
