import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient, refresh } from '@/config/queries/query-client'
import { googleCalendarKeys, isCalendarNeedsReconnectError } from '@/services/google-calendar'
import { visitMutations } from '../api'
import { isCalendarEventAlreadyLinkedError, isCalendarEventNotLinkableError } from '../failures'
import { visitKeys, visitQueries } from '../queries'
import { applyVisitLinkChange } from '../refresh'
import type { VisitDetail } from '../visit-detail'

export const useDismissPatientSuggestion = () =>
  useDomainMutation(visitMutations.dismissPatientSuggestion, {
    onSuccess: (_, id) =>
      queryClient.setQueryData(visitQueries.patientSuggestion(id).queryKey, {
        candidates: [],
        newPatient: null,
        pending: false,
      }),
  })

export const useDismissCalendarEventSuggestion = (extras?: MutationExtras<void, number>) =>
  useDomainMutation(
    visitMutations.dismissCalendarEventSuggestion,
    {
      onSuccess: (_, id) =>
        queryClient.setQueryData(visitQueries.calendarEventSuggestion(id).queryKey, { candidates: [] }),
    },
    extras,
  )

export const useLinkCalendarEvent = () =>
  useDomainMutation(visitMutations.linkCalendarEvent, {
    onSuccess: applyVisitLinkChange,
    onError: (error, { id }) => refreshAfterRefusedLink(error, id),
  })

/** The refusal shows that the suggestion on the screen is out of date. */
function refreshAfterRefusedLink(error: unknown, id: number) {
  const needsReconnect = isCalendarNeedsReconnectError(error)
  if (needsReconnect) refresh(googleCalendarKeys.connection)
  if (needsReconnect || isCalendarEventAlreadyLinkedError(error) || isCalendarEventNotLinkableError(error)) {
    refresh(visitKeys.calendarEventSuggestion(id))
  }
}

export const useUnlinkCalendarEvent = (extras?: MutationExtras<VisitDetail, number>) =>
  useDomainMutation(visitMutations.unlinkCalendarEvent, { onSuccess: applyVisitLinkChange }, extras)
