import { createContext, use, useState, type ReactNode } from 'react'
import { ActiveSessionConfirmDialog } from '@/components/live-session/active-session-confirm-dialog'
import { TrashVisitDialog } from '@/components/visit/trash-visit-dialog'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import type { CalendarEvent, GuestProfile } from '@/services/google-calendar'
import { useSessionStartPending, useStartUnlessSessionActive } from '@/services/live-session'
import type { Visit } from '@/services/visits'

type CalendarProps = {
  /** The Google account whose events are shown. */
  accountEmail: string | null
  guestProfiles: ReadonlyMap<string, GuestProfile>
  isLoadingGuestProfiles: boolean
  dismissEvent: (event: CalendarEvent) => void
  editVisit: (visit: Visit) => void
}

type Calendar = CalendarProps & {
  trashVisit: (visit: Visit) => void
  /** Asks first when another session is open. */
  startSession: (start: () => Promise<unknown>) => Promise<void>
  isStarting: boolean
}

const CalendarContext = createContext<Calendar | null>(null)

export function useCalendar() {
  const calendar = use(CalendarContext)
  if (!calendar) throw new Error('useCalendar must be used within a CalendarProvider')
  return calendar
}

/** What every popover of the calendar needs, with the one dialog for each question that they ask. */
export function CalendarProvider({ children, ...calendar }: CalendarProps & { children: ReactNode }) {
  const [trashedVisit, setTrashedVisit] = useState<Visit | null>(null)
  const [isAsking, setAsking] = useState(false)
  const isStartPending = useSessionStartPending()
  const { startUnlessSessionIsActive, activeSessionConfirm } = useStartUnlessSessionActive(
    (start: () => Promise<unknown>) => start(),
  )

  async function startSession(start: () => Promise<unknown>) {
    setAsking(true)
    await startUnlessSessionIsActive(start)
    setAsking(false)
  }

  return (
    <CalendarContext
      value={{
        ...calendar,
        trashVisit: setTrashedVisit,
        startSession,
        isStarting: isAsking || isStartPending,
      }}
    >
      {children}
      {trashedVisit && (
        <TrashVisitDialog
          isOpen
          visitId={trashedVisit.id}
          sessionTitle={getVisitTitle(trashedVisit)}
          onClose={() => setTrashedVisit(null)}
        />
      )}
      <ActiveSessionConfirmDialog {...activeSessionConfirm} />
    </CalendarContext>
  )
}
