import { useId, useState } from 'react'
import { cn } from 'tailwind-variants'
import { Button } from '@/components/kit/actions/button'
import { GuestAvatar } from '@/components/kit/data/guest-avatar'
import { Icons } from '@/components/kit/foundations/icons'
import { Skeleton } from '@/components/kit/status/skeleton'
import { t } from '@/i18n'
import {
  attendeeInitials,
  attendeeLabel,
  dedupeAttendees,
  enrichAttendees,
  isDeclinedAttendee,
  type EventAttendee,
  type EventGuest,
} from '@/services/google-calendar'
import { useCalendar } from './calendar-context'

const GUESTS_SHOWN = 2

export function CalendarGuestList({ attendees }: { attendees: readonly EventAttendee[] }) {
  const { guestProfiles, isLoadingGuestProfiles } = useCalendar()
  const [isExpanded, setExpanded] = useState(false)
  const id = useId()
  const guests = dedupeAttendees(enrichAttendees(attendees, guestProfiles))
  const hiddenCount = guests.length - GUESTS_SHOWN
  return (
    <section data-slot="calendar-event-guests" aria-labelledby={`${id}-heading`} className="grid gap-2">
      <h4 id={`${id}-heading`} className="flex items-center gap-1.5 font-medium">
        <Icons.Users />
        {t('visits.calendar.event.guests')}
      </h4>
      <ul
        id={id}
        aria-busy={isLoadingGuestProfiles}
        aria-label={t(
          isLoadingGuestProfiles ? 'visits.calendar.event.guestsLoading' : 'visits.calendar.event.guests',
        )}
        // A list that scrolls has to be reached by the keyboard.
        tabIndex={isExpanded ? 0 : undefined}
        className={cn('grid gap-1.5', isExpanded && 'max-h-44 overflow-y-auto rounded-sm focus-ring-inset')}
      >
        {guests.slice(0, isExpanded ? undefined : GUESTS_SHOWN).map((guest) => (
          <CalendarGuestRow key={guest.email} guest={guest} isLoadingAvatar={isLoadingGuestProfiles} />
        ))}
      </ul>
      {hiddenCount > 0 && (
        <Button
          variant="tertiary"
          size="inline"
          className="justify-self-start"
          aria-controls={id}
          aria-expanded={isExpanded}
          onClick={() => setExpanded(!isExpanded)}
        >
          {isExpanded
            ? t('visits.calendar.event.guestsViewLess')
            : t('visits.calendar.event.guestsViewMore', { count: hiddenCount })}
        </Button>
      )}
    </section>
  )
}

function CalendarGuestRow({ guest, isLoadingAvatar }: { guest: EventGuest; isLoadingAvatar: boolean }) {
  const isDeclined = isDeclinedAttendee(guest)
  const label = attendeeLabel(guest)
  return (
    <li data-slot="calendar-event-guest-row" className="flex min-w-0 items-center gap-2">
      {isLoadingAvatar ? (
        <Skeleton data-slot="guest-avatar-skeleton" className="size-5 shrink-0 rounded-full" />
      ) : (
        <GuestAvatar
          aria-hidden
          size="sm"
          muted={isDeclined}
          imageUrl={guest.photoUrl}
          initials={attendeeInitials(guest)}
          label={label}
        />
      )}
      <span
        title={label}
        className={cn('min-w-0 grow truncate', isDeclined && 'text-base-foreground-placeholder')}
      >
        {label}
      </span>
      {isDeclined && (
        <span className="shrink-0 text-xs text-base-foreground-placeholder">
          {t('visits.calendar.event.guestDeclined')}
        </span>
      )}
    </li>
  )
}
