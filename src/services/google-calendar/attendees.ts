import { normalizeEmail } from '@/utils/texts/email-address'
import { ATTENDEE_RESPONSE_STATUS, GUEST_PROFILE_KIND } from './records'
import type { CalendarEvent, EventAttendee, GuestProfile } from './records'

type Named = { displayName: string | null; email: string }

export const isDeclinedAttendee = (attendee: { responseStatus: EventAttendee['responseStatus'] | null }) =>
  attendee.responseStatus === ATTENDEE_RESPONSE_STATUS.declined

export const attendeeLabel = ({ displayName, email }: Named) => displayName?.trim() || email

export function attendeeInitials({ displayName, email }: Named): string {
  const words = displayName?.trim().split(/\s+/).filter(Boolean) ?? []
  const lastName = words.length > 1 ? words.at(-1) : undefined
  return firstLetter(words[0] ?? email.trim()) + firstLetter(lastName ?? '')
}

const firstLetter = (word: string) => (Array.from(word)[0] ?? '').toUpperCase()

/** Every guest's address once, as first written. */
export function collectAttendeeEmails(events: readonly Pick<CalendarEvent, 'attendees'>[]): string[] {
  const byAddress = new Map<string, string>()
  for (const { email } of events.flatMap((event) => event.attendees)) {
    const address = normalizeEmail(email)
    if (!byAddress.has(address)) byAddress.set(address, email)
  }
  return [...byAddress.values()]
}

export type EnrichedAttendee = EventAttendee & Pick<GuestProfile, 'kind' | 'members' | 'photoUrl'>

/** Adds to each guest what the people directory knows, keyed by lower-cased address. */
export function enrichAttendees(
  attendees: readonly EventAttendee[],
  profiles: ReadonlyMap<string, GuestProfile>,
): EnrichedAttendee[] {
  return attendees.map((attendee) => {
    const profile = profiles.get(normalizeEmail(attendee.email))
    return {
      ...attendee,
      displayName: attendee.displayName?.trim() || (profile?.displayName ?? null),
      kind: profile?.kind ?? GUEST_PROFILE_KIND.person,
      members: profile?.members ?? [],
      photoUrl: profile?.photoUrl ?? null,
    }
  })
}

export type EventGuest = Named & {
  photoUrl: string | null
  /** Unknown for someone invited through a group. */
  responseStatus: EventAttendee['responseStatus'] | null
}

/** The people behind the guests: groups opened up, nobody twice, those who declined last. */
export function dedupeAttendees(attendees: readonly EnrichedAttendee[]): EventGuest[] {
  const coming = attendees.filter((attendee) => !isDeclinedAttendee(attendee))
  const declined = attendees.filter(isDeclinedAttendee)
  const guests = new Map<string, EventGuest>()
  for (const guest of [...coming, ...declined].flatMap(toGuests)) {
    const address = normalizeEmail(guest.email)
    if (!guests.has(address)) guests.set(address, guest)
  }
  return [...guests.values()]
}

function toGuests(attendee: EnrichedAttendee): EventGuest[] {
  const isOpenGroup = attendee.kind === GUEST_PROFILE_KIND.group && attendee.members.length > 0
  if (isOpenGroup) return attendee.members.map((member) => ({ ...member, responseStatus: null }))
  const { displayName, email, photoUrl, responseStatus } = attendee
  return [{ displayName, email, photoUrl, responseStatus }]
}
