import { createContext, use, useState, type ReactNode } from 'react'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { useSessionStarts } from '@/services/live-session'
import { useCanRecordSessions } from '@/services/teams'

const SessionStartContext = createContext<Pick<
  ReturnType<typeof useSessionStarts>,
  'startSession' | 'isStarting'
> | null>(null)

/** Starts a visit or a calendar event from wherever it is listed, after the question about a session that is open. */
export function useSessionStart() {
  const sessionStart = use(SessionStartContext)
  if (!sessionStart) throw new Error('useSessionStart must be used within a SessionStartProvider')
  const [isPressed, setPressed] = useState(false)
  const canRecord = useCanRecordSessions()
  const startSession: typeof sessionStart.startSession = async (request) => {
    setPressed(true)
    const isAskedFor = await sessionStart.startSession(request)
    setPressed(false)
    return isAskedFor
  }
  return {
    /** Null for whoever may not record: they get no button. */
    startSession: canRecord ? startSession : null,
    /** Any start: there is one at a time. */
    isStarting: sessionStart.isStarting,
    /** The start that was asked for here: its button shows that it works. */
    isStartingThis: isPressed,
  }
}

/** Around all signed-in pages, so that the question outlives the page, row or card that asked for the start. */
export function SessionStartProvider({ children }: { children: ReactNode }) {
  const { startSession, isStarting, activeSessionConfirm } = useSessionStarts()
  return (
    <SessionStartContext value={{ startSession, isStarting }}>
      {children}
      <ActiveSessionConfirmDialog {...activeSessionConfirm} />
    </SessionStartContext>
  )
}
