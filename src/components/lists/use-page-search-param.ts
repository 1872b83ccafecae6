import { useNavigate, useSearch } from '@tanstack/react-router'

/** The pages whose address says which part of their list is shown. */
export type ListRoute = '/_private/visits' | '/_private/trash' | '/_private/patients' | '/_private/projects'

export function usePageSearchParam(route: ListRoute) {
  const { page } = useSearch({ from: route })
  const navigate = useNavigate()
  const changePage = ({ pageIndex }: { pageIndex: number }, { replace = false } = {}) =>
    void navigate({ to: '.', search: (search) => ({ ...search, page: pageIndex + 1 }), replace })
  return {
    page,
    pageIndex: page - 1,
    changePage,
    resetPage: () => changePage({ pageIndex: 0 }),
    /** For a page beyond the last: Back must not lead to it, and from there to the first page again. */
    leaveEmptyPage: () => changePage({ pageIndex: 0 }, { replace: true }),
  }
}
