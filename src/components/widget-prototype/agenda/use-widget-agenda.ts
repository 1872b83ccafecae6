/*
 * Gathers the update state, the sign-in state, the user and the appointments, and hands them to
 * toAgendaState, which picks the one state to show. The queries form a chain: the user is asked
 * for once the session is known, and the appointments once that user is covered and may record. A
 * refusal of either is fed to useSessionChange, which writes its time back into this hook's state.
 */
import { useEffect, useState } from 'react'
import { isUnauthorizedError } from '@/config/backend/api'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { queryClient } from '@/config/queries/query-client'
import { useIsDesktopUpdateRequired } from '@/services/app-version'
import { useAccessToken } from '@/services/auth'
import { mayRecordSessions } from '@/services/teams/records'
import { useMe } from '@/services/users'
import { useStartableAppointments, visitKeys } from '@/services/visits'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { useWidgetAuthState } from '../session/use-widget-auth-state'
import { AGENDA_REFETCH_MS, AGENDA_WINDOW } from './agenda-queries'
import { toAgendaState, type AgendaState } from './agenda-state'
import { NEVER, useSessionChange } from './use-session-change'

/** Today's sessions, or what keeps the widget from listing them. */
export function useWidgetAgenda(now: Date): AgendaState {
  const isUpdateRequired = useIsDesktopUpdateRequired()
  const isSignedIn = useWidgetAuthState()
  const accessToken = useAccessToken()
  // In the desktop app being signed in is not enough: without an access token the queries stay
  // disabled.
  const isSessionKnown = isSignedIn === true && (!IS_DESKTOP_APP || accessToken !== null)

  const [refusedAt, setRefusedAt] = useState(NEVER)
  const me = useMe({ enabled: isSessionKnown })
  const isMeRefused = isUnauthorizedError(me.error)
  // The refusal time outlasts the error, which goes when the refused appointments are removed from
  // the cache. With a refusal at 1000, user data from 900 counts as signed out and data from 1100
  // does not. After a reset to NEVER, a user not yet loaded has time 0, and 0 <= -1 is false.
  const isSignedOut = isSignedIn === false || isMeRefused || me.dataUpdatedAt <= refusedAt
  const appointments = useStartableAppointments(...AGENDA_WINDOW, {
    enabled: isSessionKnown && !isSignedOut && me.data?.baaCovered === true && mayRecordSessions(me.data),
    refetchInterval: AGENDA_REFETCH_MS,
  })
  // Kept out of isSignedOut above, because that value decides whether this very query is enabled.
  const areAppointmentsRefused = isUnauthorizedError(appointments.error)
  useVisitChanges()
  useSessionChange({ isSignedIn, accessToken }, isMeRefused || areAppointmentsRefused, setRefusedAt)

  return toAgendaState({
    isUpdateRequired,
    isSignedOut: isSignedOut || areAppointmentsRefused,
    isSessionKnown,
    // Until an answer comes, so that the message stays while it is tried again.
    me: { ...me, isError: me.errorUpdatedAt > me.dataUpdatedAt },
    appointments,
    now,
  })
}

/** Visits that another window has changed are asked for again. */
function useVisitChanges() {
  useEffect(() => {
    const queryKey = visitKeys.startableAppointments.all
    // Without a desktop bridge this returns undefined, which React takes as an effect with no
    // cleanup.
    return desktopBridge()?.onVisitListChanged(() => void queryClient.invalidateQueries({ queryKey }))
  }, [])
}
