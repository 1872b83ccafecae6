import { useEffect, useEffectEvent } from 'react'
import { getListState, isPageOutOfRange, LIST_STATE, type ListState } from './list-state'

type ListPage = {
  isError: boolean
  isLoading: boolean
  /** What is shown answers an earlier question. */
  isPlaceholderData: boolean
  itemCount: number
  page: number
  /** Goes back to the first page. */
  onOutOfRange: () => void
}

export function useListPageState({
  isLoading,
  isPlaceholderData,
  page,
  onOutOfRange,
  ...list
}: ListPage): ListState {
  const listState = getListState({ ...list, isLoading: isLoading || isPlaceholderData })
  const isOutOfRange = isPageOutOfRange({ listState, page })
  const leavePage = useEffectEvent(onOutOfRange)
  useEffect(() => {
    if (isOutOfRange) leavePage()
  }, [isOutOfRange])
  return isOutOfRange ? LIST_STATE.Loading : listState
}
