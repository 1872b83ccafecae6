import { apiClient } from '@/config/api'
import { toSnakeCaseKeys } from '@/config/key-case'
import {
  calendarAuthorizationSchema,
  calendarConnectionSchema,
  calendarEventsSchema,
  guestProfilesSchema,
  type CalendarConnection,
  type CalendarEventDismissal,
  type CalendarEvents,
  type CalendarWindow,
  type ClientKind,
  type GuestProfiles,
} from './records'

const ROOT = 'integrations/google-calendar'

/** Most addresses that one request may ask about. */
const GUEST_PROFILES_CHUNK_SIZE = 500

export async function fetchCalendarConnection(options?: {
  signal?: AbortSignal
}): Promise<CalendarConnection> {
  const { data } = await apiClient.get(`${ROOT}/connection`, options)
  return calendarConnectionSchema.parse(data.data)
}

/** Answers the address of the provider's consent page. */
async function startCalendarConnection({ client }: { client: ClientKind }) {
  const { data } = await apiClient.post(`${ROOT}/connect`, { client })
  return calendarAuthorizationSchema.parse(data.data)
}

/** Saves the grant of a finished consent flow. The page that asks says itself when nobody is signed in. */
async function claimCalendarConnection({ claim }: { claim: string }): Promise<void> {
  await apiClient.post(`${ROOT}/connection/claim`, { claim }, { skipAuthRedirect: true })
}

async function disconnectCalendar(): Promise<void> {
  await apiClient.delete(`${ROOT}/connection`)
}

async function updateSyncedCalendars(body: { calendarIds: string[] }): Promise<CalendarConnection> {
  const { data } = await apiClient.put(`${ROOT}/connection/calendars`, toSnakeCaseKeys(body))
  return calendarConnectionSchema.parse(data.data)
}

export async function fetchCalendarEvents(
  params: CalendarWindow,
  options?: { signal?: AbortSignal },
): Promise<CalendarEvents> {
  const { data } = await apiClient.get(`${ROOT}/events`, { ...options, params })
  return calendarEventsSchema.parse(data.data)
}

async function dismissCalendarEvent(event: CalendarEventDismissal): Promise<void> {
  await apiClient.post(`${ROOT}/events/dismissals`, toSnakeCaseKeys(event))
}

async function restoreCalendarEvent(event: CalendarEventDismissal): Promise<void> {
  await apiClient.delete(`${ROOT}/events/dismissals`, { data: toSnakeCaseKeys(event) })
}

/** Asks in as many requests as it takes, all at once; one that fails makes the whole answer fail. */
export async function fetchGuestProfiles(
  emails: readonly string[],
  options?: { signal?: AbortSignal },
): Promise<GuestProfiles> {
  const chunkCount = Math.ceil(emails.length / GUEST_PROFILES_CHUNK_SIZE)
  const chunks = Array.from({ length: chunkCount }, (_, index) =>
    emails.slice(index * GUEST_PROFILES_CHUNK_SIZE, (index + 1) * GUEST_PROFILES_CHUNK_SIZE),
  )
  const answers = await Promise.all(
    chunks.map(async (chunk) => {
      const { data } = await apiClient.post(`${ROOT}/guest-profiles`, { emails: chunk }, options)
      return guestProfilesSchema.parse(data.data)
    }),
  )
  return {
    profiles: answers.flatMap((answer) => answer.profiles),
    peopleUnreachable: answers.some((answer) => answer.peopleUnreachable),
  }
}

export const googleCalendarMutations = {
  startCalendarConnection,
  claimCalendarConnection,
  disconnectCalendar,
  updateSyncedCalendars,
  dismissCalendarEvent,
  restoreCalendarEvent,
}
