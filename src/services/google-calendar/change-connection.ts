import { track } from '@/config/analytics'
import { ANALYTICS_EVENT } from '@/config/analytics/events'
import { useDomainMutation, type MutationExtras } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { refreshMe } from '@/services/users'
import { findCalendarGrant, googleCalendarMutations } from './api'
import { googleCalendarKeys } from './keys'
import { googleCalendarQueries } from './queries'
import {
  invalidateCalendarDerivedQueries,
  refreshAppointments,
  refreshCalendarConnection,
  refreshCalendarEvents,
} from './refresh'

type Extras<Name extends keyof typeof googleCalendarMutations> = MutationExtras<
  Awaited<ReturnType<(typeof googleCalendarMutations)[Name]>>,
  Parameters<(typeof googleCalendarMutations)[Name]> extends [infer Input] ? Input : void
>

export const useClaimCalendarConnection = (extras?: Extras<'claimCalendarConnection'>) =>
  useDomainMutation(
    googleCalendarMutations.claimCalendarConnection,
    {
      find: findCalendarGrant,
      onSuccess: () => {
        track(ANALYTICS_EVENT.CALENDAR_CONNECTED)
        void refreshCalendarConnection()
        void refreshMe()
        invalidateCalendarDerivedQueries()
      },
    },
    extras,
  )

export const useDisconnectCalendar = (extras?: Extras<'disconnectCalendar'>) =>
  useDomainMutation(
    googleCalendarMutations.disconnectCalendar,
    {
      onSuccess: async () => {
        track(ANALYTICS_EVENT.CALENDAR_DISCONNECTED)
        // First the screens must know that nothing is connected, or they would ask for the removed events again.
        await refreshCalendarConnection()
        queryClient.removeQueries({ queryKey: googleCalendarKeys.events.all })
        queryClient.removeQueries({ queryKey: googleCalendarKeys.guestProfiles.all })
        refreshAppointments()
      },
      onError: () => void refreshCalendarConnection(),
    },
    extras,
  )

export const useSwitchCalendar = (extras?: Extras<'switchCalendar'>) =>
  useDomainMutation(
    googleCalendarMutations.switchCalendar,
    {
      onSuccess: (connection) => {
        queryClient.setQueryData(googleCalendarQueries.connection.queryKey, connection)
        invalidateCalendarDerivedQueries()
      },
      onError: () => void refreshCalendarConnection(),
    },
    extras,
  )

export const useDismissCalendarEvent = () =>
  useDomainMutation(googleCalendarMutations.dismissCalendarEvent, { refresh: refreshCalendarEvents })

export const useRestoreCalendarEvent = () =>
  useDomainMutation(googleCalendarMutations.restoreCalendarEvent, { refresh: refreshCalendarEvents })
