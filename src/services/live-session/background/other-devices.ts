import { useEffect } from 'react'
import { create } from 'zustand'
import { queryClient } from '@/config/queries/query-client'
import { readNow } from '@/config/queries/read-now'
import { isRecordedElsewhere, visitQueries } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { isListening } from '../live-visit/records'

const LOOK_EVERY_MS = 10_000

/** The visit that another device records. */
export const useOtherDevices = create<{ recordedVisitId: number | null }>(() => ({ recordedVisitId: null }))

export function useFollowOtherDevices() {
  useEffect(() => {
    const timer = setInterval(() => void look(), LOOK_EVERY_MS)
    void look()
    return () => clearInterval(timer)
  }, [])
}

/** Looks at the open session as long as somebody may see what it says. */
async function look() {
  const visitId = openVisitId()
  const isWatched = document.visibilityState === 'visible' && !isListening(getLiveVisitState())
  const visit =
    visitId !== null && isWatched ? await readNow(visitQueries.detail(visitId)).catch(() => null) : null
  const isRecorded = visit !== null && isRecordedElsewhere(visit, Date.now())
  useOtherDevices.setState({ recordedVisitId: isRecorded ? visit.id : null })
}

const openVisitId = () =>
  hasLiveVisit()
    ? getLiveVisitState().visitId
    : (queryClient.getQueryData(visitQueries.active.queryKey)?.id ?? null)
