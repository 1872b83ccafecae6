export * from './records'
export * from './attendees'
export * from './events'
export { calendarEventToVisitDraft } from './event-draft'
export { googleCalendarMutations } from './api'
export { isCalendarGrantClaimForbiddenError, isCalendarNeedsReconnectError } from './failures'
export { googleCalendarKeys } from './keys'
export {
  useCachedCalendarConnection,
  useCalendarConnection,
  useCalendarEvents,
  useGuestProfiles,
  useHiddenCalendarEvents,
} from './queries'
export { invalidateCalendarDerivedQueries } from './refresh'
export * from './change-connection'
export * from './connection-offer'
export * from './connection-state'
export { useDesktopCalendarClaim, useDesktopCalendarConnectedListener } from './desktop-connection'
