import { storeVisit, useCreateVisit, type NewVisitRequest } from '@/services/visits'
import { useDiscardVisit } from './discard-visit'
import { withinStartTime } from './within-start-time'
import { useStartVisitSession, type StartSessionOptions } from './start-visit-session'

/** Makes a visit and starts it. One whose start fails or is declined (null) does not stay behind. */
export function useStartNewVisit() {
  const { mutateAsync: createVisit } = useCreateVisit()
  const discardVisit = useDiscardVisit()
  const startVisitSession = useStartVisitSession()

  return async (request: NewVisitRequest, options?: StartSessionOptions) => {
    const visit = await withinStartTime(createVisit(request), ({ id }) => discardVisit(id))
    storeVisit(visit)
    let isStarted = false
    try {
      isStarted = await startVisitSession(visit, options)
      return isStarted ? visit : null
    } finally {
      if (!isStarted) discardVisit(visit.id)
    }
  }
}
