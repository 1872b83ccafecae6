import { expect, test } from 'vitest'
import { buildPaginationItems, PAGINATION_ITEM_TYPE, type PaginationItem } from './pagination-items'

test.each([
  { total: 1, page: 1, desktop: '1', mobile: '1' },
  { total: 5, page: 3, desktop: '1 2 3 4 5', mobile: '1 2 3 4 5' },
  { total: 10, page: 1, desktop: '1 2 3 4 … 10', mobile: '1 2 3 4' },
  { total: 10, page: 5, desktop: '1 … 4 5 6 … 10', mobile: '4 5 6' },
  { total: 10, page: 8, desktop: '1 … 7 8 9 10', mobile: '7 8 9 10' },
  { total: 6, page: 4, desktop: '1 2 3 4 … 6', mobile: '1 2 3 4 6' },
  { total: 7, page: 5, desktop: '1 … 4 5 6 7', mobile: '4 5 6 7' },
])('page $page of $total shows $desktop, on a phone $mobile', ({ total, page, desktop, mobile }) => {
  const items = buildPaginationItems(page, total)
  expect(shown(items)).toBe(desktop)
  expect(shown(items.filter((item) => !item.desktopOnly))).toBe(mobile)
})

function shown(items: PaginationItem[]) {
  return items.map((item) => (item.type === PAGINATION_ITEM_TYPE.ELLIPSIS ? '…' : item.index)).join(' ')
}
