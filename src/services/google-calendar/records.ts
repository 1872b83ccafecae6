import { differenceInMinutes } from 'date-fns'
import { z } from 'zod'
import { fittingItems, listOf, timeSchema, unread } from '@/config/backend/answers'

export const CALENDAR_CONNECTION_STATUS = {
  notConnected: 'not_connected',
  connected: 'connected',
  needsReconnect: 'needs_reconnect',
  revoked: 'revoked',
} as const

/** Which client starts a connection; the consent flow ends in that kind of client. */
export const CLIENT_KIND = { web: 'web', desktop: 'desktop' } as const
export const clientKindSchema = z.enum(CLIENT_KIND)
export type ClientKind = z.infer<typeof clientKindSchema>

export const ATTENDEE_RESPONSE_STATUS = {
  accepted: 'accepted',
  declined: 'declined',
  tentative: 'tentative',
  needsAction: 'needs_action',
} as const

export const GUEST_PROFILE_KIND = { person: 'person', group: 'group' } as const

const connectedCalendarSchema = z.object({
  id: z.string(),
  summary: z.string(),
  isPrimary: z.boolean(),
  isSynced: z.boolean(),
  isEnabled: z.boolean(),
})
export type ConnectedCalendar = z.infer<typeof connectedCalendarSchema>

export const calendarConnectionSchema = z.object({
  status: z.enum(CALENDAR_CONNECTION_STATUS),
  providerAccountEmail: z.string().nullable(),
  hasCalendarListScope: z.boolean(),
  hasPeopleScope: z.boolean().default(true),
  calendarUnreachable: z.boolean().default(false),
  calendars: listOf(connectedCalendarSchema),
  ...unread({ connectedAt: z.string().nullable() }),
})
export type CalendarConnection = z.infer<typeof calendarConnectionSchema>

const eventAttendeeSchema = z.object({
  displayName: z.string().nullable(),
  email: z.string(),
  responseStatus: z.enum(ATTENDEE_RESPONSE_STATUS).catch(ATTENDEE_RESPONSE_STATUS.needsAction),
})
export type EventAttendee = z.infer<typeof eventAttendeeSchema>

export const calendarEventSchema = z.object({
  id: z.string(),
  /** The recurring series that the event belongs to. */
  seriesId: z.string().nullable().default(null),
  calendarId: z.string(),
  calendarName: z.string(),
  /** Empty for an event that others keep private. */
  title: z.string().catch(''),
  startAt: timeSchema,
  endAt: timeSchema,
  isAllDay: z.boolean(),
  /** Pages open it, so nothing but a web address gets through. */
  meetUrl: z
    .url({ protocol: /^https?$/ })
    .nullable()
    .catch(null),
  attendees: fittingItems(eventAttendeeSchema).default([]),
})
export type CalendarEvent = z.infer<typeof calendarEventSchema>

const LONG_EVENT_MINUTES = 240

type EventTime = Pick<CalendarEvent, 'isAllDay' | 'startAt' | 'endAt'>

/** Working hours, "Clinic", "Out of office": sessions stand within it, not beside it. */
export const isLongEvent = ({ isAllDay, startAt, endAt }: EventTime) =>
  !isAllDay && differenceInMinutes(endAt, startAt) >= LONG_EVENT_MINUTES

/** Somebody may come at its time. Nobody is reminded of any other event. */
export const isAppointmentEvent = (event: EventTime) => !event.isAllDay && !isLongEvent(event)

export const calendarEventsSchema = z.object({
  events: listOf(calendarEventSchema),
  calendarUnreachable: z.boolean().default(false),
})
export type CalendarEvents = z.infer<typeof calendarEventsSchema>

const guestSchema = z.object({
  displayName: z.string().nullable(),
  email: z.string(),
  photoUrl: z.string().nullable(),
})

const guestProfileSchema = guestSchema.extend({
  kind: z.enum(GUEST_PROFILE_KIND),
  members: fittingItems(guestSchema),
})
export type GuestProfile = z.infer<typeof guestProfileSchema>

export const guestProfilesSchema = z.object({
  profiles: listOf(guestProfileSchema),
  /** The provider's people directory did not answer. */
  peopleUnreachable: z.boolean().default(false),
})
export type GuestProfiles = z.infer<typeof guestProfilesSchema>

export const calendarAuthorizationSchema = z.object({ authorizationUrl: z.string() })

/** The window of an events query, as ISO times. */
export interface CalendarWindow {
  from: string
  to: string
}

/** An event that is hidden from the week; with a series, every repeat is. */
const dismissalSchema = z.object({
  calendarId: z.string(),
  eventId: z.string(),
  seriesId: z.string().nullable().default(null),
})
export type CalendarEventDismissal = z.infer<typeof dismissalSchema>

export const hiddenEventSchema = dismissalSchema.extend({ title: z.string().catch('') })
export type HiddenEvent = z.infer<typeof hiddenEventSchema>
