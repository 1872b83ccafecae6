import { desktopBridge } from '@/config/environment/desktop-bridge'
import { queryClient, refresh } from '@/config/queries/query-client'
import { googleCalendarKeys } from '@/services/google-calendar'
import { patientKeys } from '@/services/patients'
import { refreshMe } from '@/services/users'
import { visitKeys } from './queries'
import type { VisitDetail } from './visit-detail'

// Which copies a changed visit makes stale. Screens that show one fetch it again at once, the others later.

/** Everything that lists or counts visits. */
export function invalidateVisitLists() {
  refresh(
    visitKeys.upcomingAppointments,
    visitKeys.startableAppointments.all,
    visitKeys.active,
    visitKeys.list.all,
    visitKeys.search.all,
    visitKeys.summary.all,
    visitKeys.trashedList.all,
    googleCalendarKeys.events.all,
    // A patient tells how many sessions there were, and when the last one was.
    patientKeys.detail.all,
    patientKeys.list.all,
    patientKeys.infiniteList.all,
  )
  void refreshMe()
}

/** The same, in every window of the desktop application. */
export function refreshVisitLists() {
  invalidateVisitLists()
  desktopBridge()?.notifyVisitListChanged()
}

export function invalidateVisitAfterChange(id: number) {
  refresh(visitKeys.detail(id))
  refreshVisitLists()
}

/** An answer that is still on its way would bring back what was just trashed or restored. */
export async function cancelVisitListQueries() {
  const lists = [visitKeys.trashedList.all, visitKeys.list.all, visitKeys.search.all]
  await Promise.all(lists.map((queryKey) => queryClient.cancelQueries({ queryKey })))
}

export const storeVisit = (visit: VisitDetail) => queryClient.setQueryData(visitKeys.detail(visit.id), visit)

/** For a visit that was linked to a calendar event, or unlinked. */
export function applyVisitLinkChange(visit: VisitDetail) {
  storeVisit(visit)
  refresh(
    visitKeys.calendarEventSuggestion(visit.id),
    visitKeys.linkedCalendarEvent(visit.id),
    visitKeys.patientSuggestion(visit.id),
  )
  refreshVisitLists()
}
