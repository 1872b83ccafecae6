import { z } from 'zod'
import { pageMetaSchema, parseList, uniqueItemsOfPages } from '@/config/backend/answers'
import type { VisitList } from './api'
import { visitSchema } from './visit'

const MOST_PAGES = 20

const pagedSchema = z.object({ meta: pageMetaSchema.optional().catch(undefined) })

/**
 * A range of days comes whole. Some backends send it in pages all the same: then each is asked for, and the list counts
 * what is missing still.
 */
export async function readWholeRange(fetchPage: (page?: number) => Promise<unknown>): Promise<VisitList> {
  const first = await fetchPage()
  const { meta } = pagedSchema.parse(first)
  if (!meta || meta.lastPage <= 1) return parseList(visitSchema, first)
  const pagesLeft = Math.min(meta.lastPage, MOST_PAGES) - 1
  const others = await Promise.all(Array.from({ length: pagesLeft }, (_, index) => fetchPage(index + 2)))
  const data = uniqueItemsOfPages([first, ...others].map((page) => parseList(visitSchema, page)))
  return { data, unreadableCount: Math.max(meta.total - data.length, 0) }
}
