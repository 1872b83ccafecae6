import { cn } from 'tailwind-variants'
import { Icons } from '@/components/kit/foundations/icons'
import { formatTimeRange } from '@/components/visit/time-range'
import {
  getAppointmentEnd,
  getAppointmentStart,
  getNextSessionLabel,
  isAppointmentLive,
  type HomeAppointment,
} from '@/services/appointments'
import type { GuestProfile } from '@/services/google-calendar'
import { AppointmentGuests } from './appointment-guests'
import { getAppointmentTitle } from './appointment-title'
import { NextSessionActions } from './next-session-actions'

type NextSessionPanelProps = {
  appointment: HomeAppointment
  profiles: ReadonlyMap<string, GuestProfile>
  now: Date
}

export function NextSessionPanel({ appointment, profiles, now }: NextSessionPanelProps) {
  const label = getNextSessionLabel(appointment, now)
  return (
    <div className="flex grow flex-col gap-1.5">
      {label && (
        <p className="flex items-center gap-2 text-sm text-base-foreground-muted">
          <span
            aria-hidden
            className={cn(
              'size-2 shrink-0 rounded-full',
              isAppointmentLive(appointment) ? 'bg-success-ring' : 'bg-brand-border',
            )}
          />
          {label}
        </p>
      )}
      <h3 className="ph-no-capture line-clamp-2 text-xl font-semibold">{getAppointmentTitle(appointment)}</h3>
      <p className="flex items-center gap-2 text-sm text-base-foreground-muted">
        <Icons.Calendar className="size-4 shrink-0" />
        {formatTimeRange(getAppointmentStart(appointment), getAppointmentEnd(appointment))}
      </p>
      <div className="mt-auto flex flex-wrap items-center gap-3 pt-4">
        <AppointmentGuests appointment={appointment} profiles={profiles} />
        <NextSessionActions appointment={appointment} now={now} />
      </div>
    </div>
  )
}
