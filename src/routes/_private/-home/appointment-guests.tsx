import { GuestAvatarStack } from '@/components/kit/data/guest-avatar'
import { t } from '@/i18n'
import { getAppointmentGuests, type HomeAppointment } from '@/services/appointments'
import type { GuestProfile } from '@/services/google-calendar'

const HOME_GUEST_AVATAR_MAX = 3

type AppointmentGuestsProps = {
  appointment: HomeAppointment
  profiles: ReadonlyMap<string, GuestProfile>
}

export function AppointmentGuests({ appointment, profiles }: AppointmentGuestsProps) {
  const guests = getAppointmentGuests(appointment, profiles)
  return (
    <GuestAvatarStack
      guests={guests}
      max={HOME_GUEST_AVATAR_MAX}
      aria-label={t('home.upcoming.meta.attendees', { count: guests.length })}
    />
  )
}
