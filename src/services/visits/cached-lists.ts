import { z } from 'zod'
import { queryClient } from '@/config/queries/query-client'
import type { VisitList } from './api'
import { visitKeys } from './queries'
import { visitSchema, type Visit } from './visit'

// Lists that show a change at once. They are read again as well, which takes a moment.

/** A row that left after its dialog has closed would take the next one from under the hand. */
export function removeFromLists(visitId: number) {
  const remove = (list?: VisitList) => list && { ...list, data: list.data.filter(({ id }) => id !== visitId) }
  for (const queryKey of [visitKeys.list.all, visitKeys.search.all])
    queryClient.setQueriesData<VisitList>({ queryKey }, remove)
}

const weekRequestSchema = z.strictObject({
  filter: z.strictObject({ startDate: z.string(), endDate: z.string() }),
})

/** Puts the visit into its week of the calendar, also when it is new or was in another one. */
export function showInWeeks(visit: Visit) {
  const listed = visitSchema.parse(visit)
  const start = Date.parse(visit.startDate)
  for (const [queryKey, list] of queryClient.getQueriesData<VisitList>({ queryKey: visitKeys.list.all })) {
    const week = weekRequestSchema.safeParse(queryKey.at(-1)).data?.filter
    if (!list || !week) continue
    const others = list.data.filter(({ id }) => id !== visit.id)
    const isInWeek = Date.parse(week.startDate) <= start && start <= Date.parse(week.endDate)
    queryClient.setQueryData<VisitList>(queryKey, { ...list, data: isInWeek ? [...others, listed] : others })
  }
}
