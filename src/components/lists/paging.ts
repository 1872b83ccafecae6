import type { Page } from '@/config/backend/answers'

/** What the page bar tells of an answer; before any, there is one page without anything on it. */
export const pagingOf = (answer: Pick<Partial<Page<unknown>>, 'meta'> | undefined) => ({
  pageSize: answer?.meta?.perPage ?? 0,
  totalItems: answer?.meta?.total ?? 0,
  totalPages: answer?.meta?.lastPage ?? 1,
})
