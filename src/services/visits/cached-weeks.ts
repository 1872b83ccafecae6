import { z } from 'zod'
import { queryClient } from '@/config/queries/query-client'
import type { VisitList } from './api'
import { visitKeys } from './queries'
import { visitSchema, type Visit } from './visit'

// The weeks of the calendar show a change at once. They are read again as well, which takes a moment.

const weekRequestSchema = z.strictObject({
  filter: z.strictObject({ startDate: z.string(), endDate: z.string() }),
})

type Week = z.infer<typeof weekRequestSchema>['filter']

function changeWeeks(change: (visits: Visit[], week: Week) => Visit[]) {
  for (const [queryKey, list] of queryClient.getQueriesData<VisitList>({ queryKey: visitKeys.list.all })) {
    const { data: request } = weekRequestSchema.safeParse(queryKey.at(-1))
    if (list && request) {
      queryClient.setQueryData<VisitList>(queryKey, { ...list, data: change(list.data, request.filter) })
    }
  }
}

export const removeFromWeeks = (visitId: number) =>
  changeWeeks((visits) => visits.filter(({ id }) => id !== visitId))

/** Puts the visit into its week, also when it is new or was in another one. */
export function showInWeeks(visit: Visit) {
  const listed = visitSchema.parse(visit)
  const start = Date.parse(visit.startDate)
  changeWeeks((visits, { startDate, endDate }) => {
    const others = visits.filter(({ id }) => id !== visit.id)
    const isInWeek = Date.parse(startDate) <= start && start <= Date.parse(endDate)
    return isInWeek ? [...others, listed] : others
  })
}
