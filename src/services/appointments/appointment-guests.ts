import {
  attendeeInitials,
  attendeeLabel,
  dedupeAttendees,
  enrichAttendees,
  type GuestProfile,
} from '@/services/google-calendar'
import type { HomeAppointment } from './home-appointment'

/** Who is invited to a calendar event, as avatars show them. A visit has no guests. */
export function getAppointmentGuests(
  appointment: HomeAppointment,
  profiles: ReadonlyMap<string, GuestProfile>,
) {
  if (appointment.kind === 'visit') return []
  return dedupeAttendees(enrichAttendees(appointment.event.attendees, profiles)).map((guest) => ({
    imageUrl: guest.photoUrl,
    initials: attendeeInitials(guest),
    label: attendeeLabel(guest),
  }))
}
