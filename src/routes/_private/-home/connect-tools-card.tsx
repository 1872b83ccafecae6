import { Link } from '@tanstack/react-router'
import { useId } from 'react'
import { CONNECTOR_ICONS } from '@/components/assistant/citations/connector-icons'
import { Button } from '@/components/kit/actions/button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { Card } from '@/components/kit/status/card'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { CONNECTOR, type Connector } from '@/services/connectors'
import type { useConnectOffer } from './use-connect-offer'

type ConnectToolsCardProps = NonNullable<ReturnType<typeof useConnectOffer>>

/** Invites to bring in what the clinician uses already. */
export function ConnectToolsCard({ destination, dismiss }: ConnectToolsCardProps) {
  const titleId = useId()
  const texts =
    destination === '/settings/calendar' ? 'home.empty.connect.calendarOnly' : 'home.empty.connect'
  return (
    <Card
      role="region"
      aria-labelledby={titleId}
      className="relative flex flex-wrap items-center gap-x-6 gap-y-4 border border-base-border p-5 pr-12 shadow-none"
    >
      <ConnectDestinationTiles destination={destination} />
      <div className="grid min-w-[min(15rem,100%)] flex-1 gap-1">
        <h2 id={titleId} className="text-sm font-semibold">
          {t(`${texts}.title`)}
        </h2>
        <p className="text-sm text-base-foreground-muted">{t(`${texts}.body`)}</p>
      </div>
      <Button variant="secondary" size="sm" asChild>
        <Link to={destination}>{t(`${texts}.action`)}</Link>
      </Button>
      <IconButton
        size="sm"
        icon={<Icons.X />}
        aria-label={t('home.empty.connect.dismiss')}
        className="absolute top-2 right-2"
        onClick={dismiss}
      />
    </Card>
  )
}

function connectorsAt(destination: ConnectToolsCardProps['destination']): Connector[] {
  if (destination === '/settings/calendar') return [CONNECTOR.google_calendar]
  return Object.values(CONNECTOR).filter(
    (connector) => connector !== CONNECTOR.google_calendar || env.GOOGLE_CALENDAR_ENABLED,
  )
}

const ConnectDestinationTiles = ({ destination }: Pick<ConnectToolsCardProps, 'destination'>) => (
  <div aria-hidden className="flex flex-wrap gap-2">
    {connectorsAt(destination).map((connector) => {
      const Logo = Icons[CONNECTOR_ICONS[connector]]
      return (
        <span
          key={connector}
          className="grid size-10 place-items-center rounded-lg border border-base-border bg-base-background"
        >
          <Logo className="size-5" />
        </span>
      )
    })}
  </div>
)
