import { DisconnectDialog } from '@/components/connections/disconnect-dialog'
import type { GoogleCalendarConnection } from '@/components/google-calendar/use-google-calendar-connection'
import { Button, type ButtonProps } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import { ContinueInGoogleLink } from './continue-in-google-link'

type CalendarAccountProps = { calendar: GoogleCalendarConnection }

export const CalendarAccountRow = ({ calendar }: CalendarAccountProps) => (
  <Card className="flex flex-wrap items-center gap-3 border border-base-border">
    <Icons.CheckCircle aria-hidden className="size-5 shrink-0 text-success-foreground-subtle" />
    <div className="min-w-0 grow text-sm">
      <p className="truncate font-semibold">
        {calendar.connection?.providerAccountEmail ?? t('settings.calendar.connection.provider')}
      </p>
      <p className="text-base-foreground-muted">
        {t(`settings.calendar.connection.${calendar.isDisconnecting ? 'disconnecting' : 'connected'}`)}
      </p>
    </div>
    <CalendarDisconnectButton calendar={calendar} isLoading={calendar.isDisconnecting} />
  </Card>
)

/** Google no longer lets the calendar be read. */
export function CalendarWithdrawnNotice({ calendar }: CalendarAccountProps) {
  const account = calendar.connection?.providerAccountEmail
  return (
    <div
      role="alert"
      className="grid gap-3 rounded-xl border border-danger-border bg-danger-background-subtle p-4 text-sm text-danger-foreground-subtle"
    >
      <p className="flex items-start gap-2 font-semibold">
        <Icons.TriangleAlert aria-hidden className="size-5 shrink-0" />
        {account
          ? t('settings.calendar.connection.withdrawnTitle', { account })
          : t('settings.calendar.connection.withdrawnTitleUnknownAccount')}
      </p>
      <p>{t('settings.calendar.connection.withdrawnDescription')}</p>
      <div className="flex flex-wrap items-center gap-2">
        <ContinueInGoogleLink address={calendar.authorizationUrl} />
        <CalendarDisconnectButton calendar={calendar} disabled={calendar.isDisconnecting} />
        <Button size="sm" isLoading={calendar.isConnecting} onClick={calendar.connect}>
          {t('settings.calendar.connection.reconnect')}
        </Button>
      </div>
    </div>
  )
}

type CalendarDisconnectButtonProps = CalendarAccountProps & Pick<ButtonProps, 'isLoading' | 'disabled'>

function CalendarDisconnectButton({ calendar, ...look }: CalendarDisconnectButtonProps) {
  const account = calendar.connection?.providerAccountEmail
  return (
    <DisconnectDialog
      title={t('settings.calendar.disconnect.title')}
      description={account ? t('settings.calendar.disconnect.account', { account }) : undefined}
      stays={{
        title: t('settings.calendar.disconnect.staysTitle'),
        body: t('settings.calendar.disconnect.staysBody'),
      }}
      goes={{
        title: t('settings.calendar.disconnect.goesTitle'),
        body: t('settings.calendar.disconnect.goesBody'),
      }}
      keepLabel={t('settings.calendar.disconnect.cancel')}
      confirmLabel={t('settings.calendar.disconnect.confirm')}
      isDisconnecting={calendar.isDisconnecting}
      open={calendar.isDisconnectDialogOpen}
      onOpenChange={calendar.setDisconnectDialogOpen}
      onConfirm={calendar.disconnect}
      trigger={
        <Button variant="dangerTertiary" size="sm" {...look}>
          {t('settings.calendar.disconnect.trigger')}
        </Button>
      }
    />
  )
}
