import { addWeeks } from 'date-fns'
import { useEffect } from 'react'
import { queryClient } from '@/config/queries/query-client'
import { weekRange } from '@/i18n/weeks'
import { useUserRole } from '@/services/teams'
import { PLANS_REFETCH_MS, useVisitList, visitQueries } from '@/services/visits'
import { whenIdle } from '@/utils/drawing/when-idle'

const LONGEST_WAIT_MS = 1_000

/** The clinician's own sessions of the week. Those of the weeks around it are fetched ahead. */
export function useWeekVisits(date: Date, weekStartsOn: 0 | 1) {
  const range = weekRange(date, weekStartsOn)
  useEffect(() => {
    // Asking takes a slow laptop as long as it takes to draw a day: the week itself comes first.
    return whenIdle(() => {
      for (const distance of [-1, 1]) {
        const filter = weekRange(addWeeks(range.startDate, distance), weekStartsOn)
        // A copy of any age will do: it is read anew once it shows.
        void queryClient.prefetchQuery({ ...visitQueries.list({ filter }), staleTime: Infinity })
      }
    }, LONGEST_WAIT_MS)
  }, [range.startDate, weekStartsOn])
  const { userId } = useUserRole()
  const { data: week, ...list } = useVisitList({ filter: range }, { refetchInterval: PLANS_REFETCH_MS })
  return {
    ...list,
    visits: week?.data.filter((visit) => visit.userId === userId),
    unreadableCount: week?.unreadableCount,
  }
}
