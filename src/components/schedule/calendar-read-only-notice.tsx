import { Icons } from '@/components/kit/foundations/icons'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useHadCalendarConnection } from '@/services/device-memory'
import { CALENDAR_CONNECTION_STATUS, useCalendarConnection } from '@/services/google-calendar'

/** For those whose calendar shows Google's events too. */
export function CalendarReadOnlyNotice() {
  const { data: connection } = useCalendarConnection()
  const hadConnection = useHadCalendarConnection()
  const isConnected = connection
    ? connection.status !== CALENDAR_CONNECTION_STATUS.notConnected
    : hadConnection
  if (!env.GOOGLE_CALENDAR_ENABLED || !isConnected) return null
  return (
    <p className="flex items-start gap-1.5 text-xs text-base-foreground-muted">
      <Icons.Info className="mt-0.5 size-3.5 shrink-0" />
      {t('visits.calendar.readOnly.scheduling')}
    </p>
  )
}
