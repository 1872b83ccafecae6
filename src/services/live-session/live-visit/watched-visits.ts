import { create } from 'zustand'
import { onFileUploaded } from '@/services/audio-upload'

interface WatchedVisits {
  visitIds: readonly number[]
  watch: (visitId: number) => void
  forget: (visitId: number) => void
}

/** Visits whose transcript the backend still makes. */
export const useWatchedVisitsStore = create<WatchedVisits>((set) => ({
  visitIds: [],
  watch: (visitId) =>
    set(({ visitIds }) => ({ visitIds: visitIds.includes(visitId) ? visitIds : [...visitIds, visitId] })),
  forget: (visitId) => set(({ visitIds }) => ({ visitIds: visitIds.filter((id) => id !== visitId) })),
}))

onFileUploaded(({ id }) => useWatchedVisitsStore.getState().watch(id))
