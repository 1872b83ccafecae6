import { useUpdateVisit } from '@/services/visits'
import { completeVisit, type VisitCompletion } from './complete-visit'
import { useQueuedCompletion } from './queued-completion'

/** `completeVisit` with the updates of this screen. Rejects when the visit could not be ended. */
export function useCompleteVisit() {
  const { mutateAsync: updateVisit } = useUpdateVisit()
  const queueFor = useQueuedCompletion()
  return (request: Omit<VisitCompletion, 'updateVisit' | 'queueCompletion'>) =>
    completeVisit({ ...request, updateVisit, queueCompletion: queueFor(request.visitId) })
}
