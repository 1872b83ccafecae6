import { z } from 'zod'
import { create } from 'zustand'
import { onFileUploaded } from '@/services/audio-upload'
import { tabStorage } from '@/utils/storage/local-storage'

interface WatchedVisits {
  visitIds: readonly number[]
  watch: (visitId: number) => void
  forget: (visitId: number) => void
}

const MEMORY_KEY = 'halvend:watched-visits'

/** Visits whose transcript the backend still makes, also after a reload. */
export const useWatchedVisitsStore = create<WatchedVisits>((set) => ({
  visitIds: tabStorage.readJson(MEMORY_KEY, z.array(z.number())) ?? [],
  watch: (visitId) =>
    set(({ visitIds }) => ({ visitIds: visitIds.includes(visitId) ? visitIds : [...visitIds, visitId] })),
  forget: (visitId) => set(({ visitIds }) => ({ visitIds: visitIds.filter((id) => id !== visitId) })),
}))

useWatchedVisitsStore.subscribe(({ visitIds }) => void tabStorage.write(MEMORY_KEY, JSON.stringify(visitIds)))

onFileUploaded(({ id }) => useWatchedVisitsStore.getState().watch(id))
