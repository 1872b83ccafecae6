export const PAGINATION_ITEM_TYPE = { PAGE_BUTTON: 'pageButton', ELLIPSIS: 'ellipsis' } as const

export type PaginationItem = {
  type: (typeof PAGINATION_ITEM_TYPE)[keyof typeof PAGINATION_ITEM_TYPE]
  /** The page number of a page button; 0 or 1 for the first or second ellipsis. */
  index: number
  desktopOnly: boolean
}

const FIRST_PAGE = 1
const MAX_LISTED_PAGES = 5
const WINDOW_SIZE = MAX_LISTED_PAGES - 2

/** Both ends and a window of three pages around the current one; small screens keep the window. */
export function buildPaginationItems(page: number, totalPages: number): PaginationItem[] {
  if (totalPages <= MAX_LISTED_PAGES) {
    return Array.from({ length: totalPages }, (_, index) => pageButton(index + FIRST_PAGE))
  }
  const isNearStart = page <= WINDOW_SIZE + 1
  const isNearEnd = page >= totalPages - WINDOW_SIZE
  const windowStart = isNearStart ? FIRST_PAGE + 1 : isNearEnd ? totalPages - WINDOW_SIZE : page - 1
  const shownWindow = [windowStart, windowStart + 1, windowStart + 2]

  return [
    pageButton(FIRST_PAGE, !isNearStart),
    ...(isNearStart ? [] : [ellipsis(0)]),
    ...shownWindow.map((shownPage) => pageButton(shownPage)),
    ...(isNearEnd && !isNearStart ? [] : [ellipsis(1)]),
    pageButton(totalPages, !isNearEnd),
  ]
}

function pageButton(index: number, desktopOnly = false): PaginationItem {
  return { type: PAGINATION_ITEM_TYPE.PAGE_BUTTON, index, desktopOnly }
}

function ellipsis(index: number): PaginationItem {
  return { type: PAGINATION_ITEM_TYPE.ELLIPSIS, index, desktopOnly: true }
}
