/** What a paged list shows. */
export const LIST_STATE = {
  Loading: 'loading',
  Error: 'error',
  Empty: 'empty',
  Populated: 'populated',
} as const
export type ListState = (typeof LIST_STATE)[keyof typeof LIST_STATE]

type LoadedList = { isLoading: boolean; isError: boolean; itemCount: number }

export function getListState({ isLoading, isError, itemCount }: LoadedList): ListState {
  if (isLoading) return LIST_STATE.Loading
  if (isError) return LIST_STATE.Error
  return itemCount === 0 ? LIST_STATE.Empty : LIST_STATE.Populated
}

export const shouldShowPagination = (list: { listState: ListState; totalPages: number }) =>
  list.listState === LIST_STATE.Populated && list.totalPages > 1

/** The last item of the last page is gone, or a search left fewer pages. */
export const isPageOutOfRange = ({ listState, page }: { listState: ListState; page: number }) =>
  listState === LIST_STATE.Empty && page > 1
