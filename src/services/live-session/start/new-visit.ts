import type { NewVisitRequest } from '@/services/visits'
import { useCreateVisit } from '../visit-changes/create-visit'
import { useDeleteVisit } from '../visit-changes/remove-visit'
import { soon } from './soon'
import { useStartVisitSession, type StartSessionOptions } from './start-visit-session'

/** Makes a visit and starts it. One whose start fails or is declined (null) does not stay behind. */
export function useStartNewVisit() {
  const { mutateAsync: createVisit } = useCreateVisit()
  const { mutateAsync: deleteVisit } = useDeleteVisit()
  const startVisitSession = useStartVisitSession()

  return async (request: NewVisitRequest, options?: StartSessionOptions) => {
    const visit = await soon(createVisit(request), ({ id }) => deleteVisit(id))
    let isStarted = false
    try {
      isStarted = await startVisitSession(visit, options)
      return isStarted ? visit : null
    } finally {
      if (!isStarted) await deleteVisit(visit.id).catch(() => {})
    }
  }
}
