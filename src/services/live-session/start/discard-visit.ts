import { sendOverBadConnection, useDeleteVisit } from '@/services/visits'

/** Visits that were made for a start which failed. Until the backend hears that they are gone, it may call one active. */
const discarded = new Set<number>()

export const isDiscarded = (visitId: number) => discarded.has(visitId)

/** The connection that failed the start may fail this, too: nobody waits for it, and it is sent until it arrives. */
export function useDiscardVisit() {
  const { mutateAsync: deleteVisit } = useDeleteVisit()
  return (visitId: number) => {
    discarded.add(visitId)
    void sendOverBadConnection(() => deleteVisit(visitId))
      .catch(() => {})
      .finally(() => discarded.delete(visitId))
  }
}
