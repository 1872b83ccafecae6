import { usePageSearchParam } from '@/components/lists/use-page-search-param'
import { LIST_STATE, usePagedList } from '@/components/lists/use-paged-list'
import { usePaginatedSearchText } from '@/components/lists/use-paginated-search-text'
import { useToday } from '@/hooks/use-now'
import { useVisitSearch } from '@/services/visits'
import { buildVisitsListQuery } from './build-visits-list-query'
import { useVisitsListFilters, VISITS_ROUTE_ID } from './use-visits-list-filters'

/** One page of the sessions that the address asks for. */
export function useVisitsListData() {
  const { page, changePage, leaveEmptyPage } = usePageSearchParam(VISITS_ROUTE_ID)
  const { searchText, setPaginatedSearchText } = usePaginatedSearchText(VISITS_ROUTE_ID)
  const { filters, activeFiltersCount } = useVisitsListFilters()
  const now = useToday()
  const query = useVisitSearch(buildVisitsListQuery(filters, { now, page, search: searchText }))
  const list = usePagedList({ query, page, onOutOfRange: leaveEmptyPage })
  const isFiltered = activeFiltersCount > 0
  return {
    ...list,
    changePage,
    searchText,
    setPaginatedSearchText,
    isFiltered,
    /** The clinician has no sessions at all. */
    isEmptyWithCreateAction: list.listState === LIST_STATE.Empty && searchText === '' && !isFiltered,
  }
}
