import { CalendarPicker } from '@/components/google-calendar/calendar-picker'
import {
  useGoogleCalendarConnection,
  type GoogleCalendarConnection,
} from '@/components/google-calendar/use-google-calendar-connection'
import { Eyebrow } from '@/components/kit/status/eyebrow'
import { SettingsErrorCard } from '@/components/settings/settings-error-card'
import { SettingsRowsSkeleton } from '@/components/settings/settings-rows-skeleton'
import { t } from '@/i18n'
import { CALENDAR_CONNECTION_STATE as STATE, needsCalendarReconnect } from '@/services/google-calendar'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { CalendarAccountRow, CalendarWithdrawnNotice } from './-components/calendar-account'
import { CalendarRail } from './-components/calendar-rail'
import { CalendarValueProposition } from './-components/calendar-value-proposition'

/** The calendar's own page, for builds without other connections. */
export function CalendarSettingsPage() {
  const calendar = useGoogleCalendarConnection()
  useSettingsPageHeader({
    title: t('settings.calendar.title'),
    description: subtitleOf(calendar.state),
    hasBack: true,
  })
  switch (calendar.state) {
    case STATE.loading:
      return <SettingsRowsSkeleton />
    case STATE.unavailable:
      return (
        <SettingsErrorCard
          title={t('settings.calendar.unavailable.title')}
          description={t('settings.calendar.unavailable.description')}
          retryLabel={t('settings.calendar.unavailable.retry')}
          onRetry={calendar.retry}
        />
      )
    case STATE.notConnected:
    case STATE.connecting:
      return <CalendarValueProposition calendar={calendar} />
    case STATE.connected:
    case STATE.connectedNoListScope:
    case STATE.needsReconnect:
    case STATE.disconnecting:
      return <ConnectedCalendars calendar={calendar} />
  }
}

function subtitleOf(state: GoogleCalendarConnection['state']) {
  if (state === STATE.loading || state === STATE.unavailable) return undefined
  const isBefore = state === STATE.notConnected || state === STATE.connecting
  return t(`settings.calendar.${isBefore ? 'subtitleBeforeConsent' : 'subtitleConnected'}`)
}

function ConnectedCalendars({ calendar }: { calendar: GoogleCalendarConnection }) {
  const { connection, state } = calendar
  const isReadable = state === STATE.connected || state === STATE.connectedNoListScope
  return (
    <div className="grid grid-cols-1 gap-6">
      {connection && needsCalendarReconnect(connection) ? (
        <CalendarWithdrawnNotice calendar={calendar} />
      ) : (
        <CalendarAccountRow calendar={calendar} />
      )}
      <Eyebrow>{t('settings.calendar.picker.label')}</Eyebrow>
      <div className="grid items-start gap-6 md:grid-cols-[minmax(0,1fr)_200px]">
        <CalendarPicker calendar={calendar} needsPeopleScope={isReadable && !connection?.hasPeopleScope} />
        <CalendarRail />
      </div>
    </div>
  )
}
