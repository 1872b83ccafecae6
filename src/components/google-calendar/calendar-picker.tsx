import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Switch } from '@/components/kit/forms/switch'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import { CALENDAR_CONNECTION_STATE, type ConnectedCalendar } from '@/services/google-calendar'
import type { GoogleCalendarConnection } from './use-google-calendar-connection'

type CalendarPickerProps = { calendar: GoogleCalendarConnection; needsPeopleScope: boolean }

/** Which calendars show on the week, and what stands in the way of choosing them. */
export function CalendarPicker({ calendar, needsPeopleScope }: CalendarPickerProps) {
  const { state, connection, selectedCalendarIds, canChooseCalendars } = calendar
  const needsListScope = state === CALENDAR_CONNECTION_STATE.connectedNoListScope
  const calendars = connection?.calendars ?? []
  return (
    <Card className="grid gap-4 border border-base-border">
      {(needsListScope || needsPeopleScope) && (
        <PickerNotice
          action={
            <Button
              variant="secondary"
              size="sm"
              isLoading={calendar.isConnecting}
              onClick={calendar.connect}
            >
              {t('settings.calendar.connection.reconnect')}
            </Button>
          }
        >
          {needsListScope && <p>{t('settings.calendar.picker.noListScope')}</p>}
          {needsPeopleScope && <p>{t('settings.calendar.picker.noPeopleScope')}</p>}
        </PickerNotice>
      )}
      {connection?.calendarUnreachable && (
        <PickerNotice
          action={
            <Button variant="secondary" size="sm" PrefixIcon={<Icons.RefreshCw />} onClick={calendar.retry}>
              {t('settings.calendar.picker.refresh')}
            </Button>
          }
        >
          <p>{t('settings.calendar.picker.unreachable')}</p>
        </PickerNotice>
      )}
      {state === CALENDAR_CONNECTION_STATE.needsReconnect && (
        <PickerNotice>
          <p>{t('settings.calendar.picker.frozen')}</p>
        </PickerNotice>
      )}
      {calendars.length === 0 ? (
        <p className="text-sm text-base-foreground-muted">{t('settings.calendar.picker.none')}</p>
      ) : (
        <ul className="divide-y divide-base-border">
          {calendars.map((item) => (
            <CalendarSwitchRow
              key={item.id}
              calendar={item}
              accountEmail={connection?.providerAccountEmail}
              isSelected={selectedCalendarIds.includes(item.id)}
              isDisabled={!canChooseCalendars}
              onToggle={() => calendar.toggleCalendar(item.id)}
            />
          ))}
        </ul>
      )}
      {canChooseCalendars && selectedCalendarIds.length === 0 && (
        <p className="flex items-start gap-2 text-sm text-warning-foreground-subtle">
          <Icons.TriangleAlert aria-hidden className="mt-0.5 size-4 shrink-0" />
          {t('settings.calendar.picker.empty')}
        </p>
      )}
    </Card>
  )
}

const PickerNotice = ({ action, children }: { action?: ReactNode; children: ReactNode }) => (
  <div className="grid justify-items-start gap-3 rounded-md bg-base-background-muted p-3 text-sm">
    {children}
    {action}
  </div>
)

type CalendarSwitchRowProps = {
  calendar: ConnectedCalendar
  accountEmail?: string | null
  isSelected: boolean
  isDisabled: boolean
  onToggle: () => void
}

function CalendarSwitchRow({
  calendar,
  accountEmail,
  isSelected,
  isDisabled,
  onToggle,
}: CalendarSwitchRowProps) {
  const name = calendar.isPrimary ? t('settings.calendar.picker.mainCalendar') : calendar.summary
  return (
    <li className="flex items-center gap-3 py-3 first:pt-0 last:pb-0">
      <Icons.GoogleCalendarLogoIcon aria-hidden className="size-5 shrink-0" />
      <div className="min-w-0 grow text-sm">
        <p className="truncate font-medium" title={name}>
          {name}
        </p>
        {calendar.isPrimary && accountEmail && (
          <p className="truncate text-base-foreground-muted">{accountEmail}</p>
        )}
      </div>
      <Switch
        aria-label={t('settings.calendar.picker.switchAriaLabel', { calendar: name })}
        checked={isSelected}
        disabled={isDisabled}
        onCheckedChange={onToggle}
      />
    </li>
  )
}
