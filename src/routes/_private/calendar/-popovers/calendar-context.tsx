import { createContext, use, useState, type ReactNode } from 'react'
import { TrashVisitDialog } from '@/components/visit/trash-visit-dialog'
import { getVisitTitle } from '@/components/visit-header/visit-title'
import type { CalendarEvent, GuestProfile } from '@/services/google-calendar'
import type { Visit } from '@/services/visits'

type CalendarProps = {
  /** The Google account whose events are shown. */
  accountEmail: string | null
  guestProfiles: ReadonlyMap<string, GuestProfile>
  isLoadingGuestProfiles: boolean
  dismissEvent: (event: CalendarEvent) => void
  editVisit: (visit: Visit) => void
}

type Calendar = CalendarProps & { trashVisit: (visit: Visit) => void }

const CalendarContext = createContext<Calendar | null>(null)

export function useCalendar() {
  const calendar = use(CalendarContext)
  if (!calendar) throw new Error('useCalendar must be used within a CalendarProvider')
  return calendar
}

/** What every popover of the calendar needs, with the one dialog that they share. */
export function CalendarProvider({ children, ...calendar }: CalendarProps & { children: ReactNode }) {
  const [trashedVisit, setTrashedVisit] = useState<Visit | null>(null)
  return (
    <CalendarContext value={{ ...calendar, trashVisit: setTrashedVisit }}>
      {children}
      {trashedVisit && (
        <TrashVisitDialog
          isOpen
          visitId={trashedVisit.id}
          sessionTitle={getVisitTitle(trashedVisit)}
          onClose={() => setTrashedVisit(null)}
        />
      )}
    </CalendarContext>
  )
}
