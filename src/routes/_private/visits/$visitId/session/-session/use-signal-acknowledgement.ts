import { create } from 'zustand'
import { useLiveVisitStore } from '@/services/live-session'

/** When the interruption began that was acknowledged last. Outside the page, which may be left and opened again. */
const useAcknowledgedStore = create<{ startedAt?: string }>(() => ({}))

/** An interruption is shown large until the clinician has seen it; the next one is shown again. */
export function useSignalAcknowledgement() {
  const startedAt = useLiveVisitStore((live) => live.recordingInterruptions.at(-1)?.startedAt)
  const isAcknowledged = useAcknowledgedStore(
    (last) => last.startedAt !== undefined && last.startedAt === startedAt,
  )
  return { isAcknowledged, acknowledge: () => useAcknowledgedStore.setState({ startedAt }) }
}
