/*
 * Connects a user's Google calendar and serves its events, guest profiles and dismissed events. A
 * connection begins with a consent and is stored when that consent is claimed; the granted scopes
 * become flags on it, and one of them later decides whether guest profiles are shown. Each user
 * has at most one stored connection, kept under the user's id. Dismissals are kept apart from the
 * events, so they can outlast them.
 */
import { z } from 'zod'
import {
  calendarConnectionOf,
  shownEvents,
  type StoredCalendarConnection,
  toCalendarEvent,
} from '../core/practice/calendar.ts'
import type { Call } from '../core/server/call.ts'
import { without } from '../core/world/collection.ts'
import { claimConsent, startConsent } from '../core/practice/consents.ts'
import type { Module, Services } from '../core/server/module.ts'
import { refuse } from '../core/server/refusal.ts'
import { time } from '../core/server/values.ts'

type Person = { display_name: string | null; email: string; photo_url: string | null }

/** What the provider's directory knows about an address. */
type StoredGuestProfile = Person & { id: string; kind: 'person' | 'group'; members: Person[] }

declare module '../core/world/world.ts' {
  interface Collections {
    guest_profiles: StoredGuestProfile
  }
}

const BASE = 'integrations/google-calendar'
const CALENDAR_LIST_SCOPE = 'calendar.calendarlist.readonly'
const PEOPLE_SCOPE = 'contacts.readonly'

const DISMISSAL = z.object({ calendar_id: z.string(), event_id: z.string(), series_id: z.string().nullish() })

export const googleCalendar: Module = (services) => {
  calendarConnection(services)
  calendarEvents(services)
}

function calendarConnection({ api, world }: Services): void {
  const connections = world.collection('calendar_connections')

  api.get(`${BASE}/connection`, ({ user }) => toConnection(calendarConnectionOf(world, user.id)))

  api.post(`${BASE}/connect`, (call) => {
    const { client } = call.read(z.object({ client: z.enum(['web', 'desktop']).default('web') }))
    return startConsent(world, call.user, 'google_calendar', client)
  })

  api.post(`${BASE}/connection/claim`, (call) => {
    const { claim } = call.read(z.object({ claim: z.string() }))
    const outcome = claimConsent(world, call.user, claim, 'google_calendar')
    if (outcome === 'unknown') refuse('not_found')
    if (outcome === 'forbidden') refuse('calendar_grant_claim_forbidden')
    connect(call, outcome.email, outcome.scopes)
  })

  api.put(`${BASE}/connection/calendars`, (call) => {
    const { calendar_ids } = call.read(z.object({ calendar_ids: z.array(z.string()) }))
    // Calendars can be chosen only on a stored connection; without one the answer is not found.
    const connection = connections.get(call.user.id) ?? refuse('not_found')
    // The list is the whole choice: a calendar missing from it is switched off, an empty list
    // switches off all of them, and ids that the connection does not know have no effect.
    for (const calendar of connection.calendars) calendar.is_synced = calendar_ids.includes(calendar.id)
    return toConnection(connection)
  })

  // `void` drops whatever the removal returns, so the handler answers with nothing.
  api.delete(`${BASE}/connection`, ({ user }) => void connections.remove(user.id))

  function connect({ user }: Call, email: string, scopes: string[]): void {
    // Compares the end only, so a granted scope may have a prefix before the short names above.
    const has = (scope: string) => scopes.some((granted) => granted.endsWith(scope))
    // Connecting again keeps the stored calendars and their sync choices. Only a user without a
    // connection starts with a single primary calendar, named after the account's address.
    const calendars = connections.get(user.id)?.calendars ?? [
      { id: email, summary: email, is_primary: true, is_synced: true, is_enabled: true },
    ]
    connections.put({
      id: user.id,
      status: 'connected',
      provider_account_email: email,
      connected_at: world.clock.time(),
      has_calendar_list_scope: has(CALENDAR_LIST_SCOPE),
      has_people_scope: has(PEOPLE_SCOPE),
      calendar_unreachable: false,
      calendars,
    })
    // Both times mark the first connection and survive later ones, whereas the method is set anew
    // each time.
    user.calendar_first_connected_at ??= world.clock.time()
    user.onboarding.calendar_completed_at ??= world.clock.time()
    user.onboarding.calendar_method = 'connected'
  }
}

function calendarEvents({ api, world }: Services): void {
  const dismissals = world.collection('calendar_dismissals')

  api.get(`${BASE}/events`, (call) => {
    const { from, to } = call.query({ from: time, to: time })
    const { status, calendar_unreachable } = calendarConnectionOf(world, call.user.id)
    if (status === 'needs_reconnect' || status === 'revoked') refuse('calendar_connection_needs_reconnect')
    // Takes events that overlap the range, even if they begin before it or end after it. Touching
    // is not enough: for 10:00 to 11:00, an event ending at 10:00 is left out.
    const events = shownEvents(world, call.user.id).filter(
      (event) => event.start_at < to && event.end_at > from,
    )
    return { events: events.map((event) => toCalendarEvent(world, event)), calendar_unreachable }
  })

  api.post(`${BASE}/guest-profiles`, (call) => {
    const { emails } = call.read(z.object({ emails: z.array(z.string()).max(500) }))
    const { has_people_scope } = calendarConnectionOf(world, call.user.id)
    // Profiles are looked up by address in lower case, so their ids must be stored that way. An
    // unknown address drops out, and one sent twice yields its profile twice.
    const known = emails.flatMap((email) => world.collection('guest_profiles').get(email.toLowerCase()) ?? [])
    // Without the people scope the list is empty, which looks the same as no address being known.
    const profiles = has_people_scope ? known.map((profile) => without(profile, 'id')) : []
    return { profiles, people_unreachable: false }
  })

  api.get(`${BASE}/events/dismissals`, ({ user }) =>
    dismissals
      .filter(({ user_id }) => user_id === user.id)
      .map(({ calendar_id, event_id, series_id }) => ({
        calendar_id,
        event_id,
        series_id,
        title: world.collection('calendar_events').get(event_id)?.title ?? '',
      })),
  )

  api.post(`${BASE}/events/dismissals`, (call) => {
    // A missing series becomes null; the rest is the calendar and the event.
    const { series_id = null, ...event } = call.read(DISMISSAL)
    // The id is made of user and event, so dismissing the same event again does not ask for a
    // second row.
    dismissals.put({ id: `${call.user.id} ${event.event_id}`, user_id: call.user.id, series_id, ...event })
  })

  api.delete(`${BASE}/events/dismissals`, (call) => {
    const { event_id, series_id } = call.read(DISMISSAL)
    // With a series, all its dismissals are taken back: if e1 and e2 of series s1 are dismissed,
    // sending e1 with s1 brings back both, sending e1 alone only the first. The check for an empty
    // `series_id` matters, because single events are stored with null and null would match every
    // one of them.
    const isMeant = dismissals.filter(
      (it) =>
        it.user_id === call.user.id &&
        (it.event_id === event_id || (series_id ? it.series_id === series_id : false)),
    )
    for (const dismissal of isMeant) dismissals.remove(dismissal.id)
  })
}

/**
 * The id is the user's own and stays out of the answer.
 */
function toConnection(connection: StoredCalendarConnection) {
  return without(connection, 'id')
}
