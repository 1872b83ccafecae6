import { z } from 'zod'
import { queryClient } from '@/config/queries/query-client'
import type { VisitList } from './api'
import { visitKeys } from './queries'
import { visitSchema, type Visit } from './visit'

// Lists that show a change at once. They are read again as well, which takes a moment: a row that left only then would
// take the next one from under the hand.

export function removeFromLists(visitId: number) {
  const remove = (list?: VisitList) => list && { ...list, data: list.data.filter(({ id }) => id !== visitId) }
  for (const queryKey of [visitKeys.list.all, visitKeys.search.all])
    queryClient.setQueriesData<VisitList>({ queryKey }, remove)
}

export function showInLists(visit: Visit) {
  const listed = visitSchema.parse(visit)
  showInWeeks(listed)
  showWhereFound(listed)
}

const weekRequestSchema = z.strictObject({
  filter: z.strictObject({ startDate: z.string(), endDate: z.string() }),
})

/** Puts the visit into its week of the calendar, also when it is new or was in another one. */
function showInWeeks(visit: Visit) {
  const start = Date.parse(visit.startDate)
  for (const [queryKey, list] of queryClient.getQueriesData<VisitList>({ queryKey: visitKeys.list.all })) {
    const week = weekRequestSchema.safeParse(queryKey.at(-1)).data?.filter
    if (!list || !week) continue
    const others = list.data.filter(({ id }) => id !== visit.id)
    const isInWeek = Date.parse(week.startDate) <= start && start <= Date.parse(week.endDate)
    queryClient.setQueryData<VisitList>(queryKey, { ...list, data: isInWeek ? [...others, visit] : others })
  }
}

const searchSchema = z.object({ hasPatient: z.boolean().optional() })

/** What is listed for having no patient leaves its list with one. */
function showWhereFound(visit: Visit) {
  const isLinked = visit.patient !== null
  for (const [queryKey, list] of queryClient.getQueriesData<VisitList>({ queryKey: visitKeys.search.all })) {
    if (!list) continue
    const { hasPatient = isLinked } = searchSchema.parse(queryKey.at(-1))
    const now = hasPatient === isLinked ? [visit] : []
    const data = list.data.flatMap((other) => (other.id === visit.id ? now : [other]))
    queryClient.setQueryData<VisitList>(queryKey, { ...list, data })
  }
}
