import { useState } from 'react'
import {
  useStartUnlessSessionActive,
  useStartVisitSession,
  withSessionStartPending,
} from '@/services/live-session'
import type { VisitDetail } from '@/services/visits'

/** "Start session": what was prepared is saved first, then everything that a start takes. */
export function useStartSession(visit: VisitDetail, savePrepNotes: () => Promise<void>) {
  const [isStarting, setStarting] = useState(false)
  const startVisitSession = useStartVisitSession()
  const { startUnlessSessionIsActive, activeSessionConfirm } = useStartUnlessSessionActive(
    async () => {
      await savePrepNotes()
      await withSessionStartPending(() => startVisitSession(visit))
    },
    { visitIdOf: () => visit.id },
  )

  async function startSession() {
    if (isStarting) return
    setStarting(true)
    await startUnlessSessionIsActive(undefined)
    setStarting(false)
  }
  return { startSession, isStarting, activeSessionConfirm }
}
