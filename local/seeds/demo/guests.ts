/*
 * Defines calendar attendees as shared constants and writes profiles for the ones the directory
 * knows. Events and directory draw on the same objects, so a guest's name and email address agree
 * in both. The email address doubles as the id of the profile.
 */
import type { StoredCalendarEvent } from '../../core/practice/calendar.ts'
import type { World } from '../../core/world/world.ts'

export type Guest = StoredCalendarEvent['attendees'][number]

const guest = (display_name: string, email: string, response_status: Guest['response_status']): Guest => ({
  display_name,
  email,
  response_status,
})

export const ROSA = guest('Rosa Delgado', 'rosa.delgado@mail.example', 'accepted')
export const DANIEL = guest('Daniel Brandt', 'clinician@demo.example', 'accepted')
export const PRIYA = guest('Priya Nair', 'admin@demo.example', 'tentative')
export const SAMUEL = guest('Samuel Okafor', 'owner2@demo.example', 'declined')
/** Nobody at the clinic knows him yet, and neither does the directory. */
export const NEWCOMER = guest('Walter Kim', 'walter.kim@mail.example', 'accepted')
export const CONFERENCE = guest('Case conference', 'case-conference@riverside.example', 'needs_action')

/** What the directory knows of the guests. */
export function guestProfiles(world: World): void {
  const profiles = world.collection('guest_profiles')
  // Leaves out `response_status`, which is an answer to one event and has no place in a profile.
  const person = ({ display_name, email }: Guest) => ({ display_name, email, photo_url: null })
  for (const known of [ROSA, DANIEL, PRIYA, SAMUEL])
    profiles.put({ id: known.email, ...person(known), kind: 'person', members: [] })
  // Rosa is missing on purpose: she has a profile of her own above, but the group lists just these
  // three.
  const members = [DANIEL, PRIYA, SAMUEL].map(person)
  profiles.put({ id: CONFERENCE.email, ...person(CONFERENCE), kind: 'group', members })
}
