import { useEffect, useEffectEvent, useState } from 'react'
import { useEndClosedSession } from '@/services/live-session'
import { finishWork } from '@/services/unfinished-work'

const SAVING_TIME_MS = 5_000

/** Whether a workspace that closes to its clinician may be left: the session has ended, and the rest was saved. */
export function useFinishBeforeClosing(isClosed: boolean): boolean {
  const [isFinished, setFinished] = useState(false)
  const endClosedSession = useEffectEvent(useEndClosedSession())
  useEffect(() => {
    if (!isClosed) return undefined
    let isOpenAgain = false
    void endClosedSession()
      .then(() => finishWork({ withinMs: SAVING_TIME_MS }))
      .then(() => isOpenAgain || setFinished(true))
    return () => {
      isOpenAgain = true
      setFinished(false)
    }
  }, [isClosed])
  return isFinished
}
