/*
 * Finishes connecting a file connector after the provider has sent the browser back. On the web it
 * claims the connection with the one-time `state` and leaves the rest to the shared result
 * handler; for the desktop application it claims nothing and passes the connector and `state` on
 * in a link. If either value is missing, it goes to the connection settings instead.
 */
import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { useState } from 'react'
import { toast } from 'sonner'
import { PublicPageFrame } from '@/components/kit/foundations/public-page-frame'
import { useRunOnce } from '@/hooks/use-run-once'
import { t } from '@/i18n'
import {
  connectorName,
  fileConnectorSchema,
  useClaimConnector,
  useConnectorResultHandler,
  type Connector,
} from '@/services/connectors'
import { WorkingView } from '../../../../-components/working-view'
import {
  desktopConnectorsLink,
  followDesktopLink,
  useAutomaticDesktopLink,
} from '../../../-components/desktop-links'
import { IntegrationResultCard } from '../../../-components/integration-result-card'

const route = getRouteApi('/integrations/connectors/$connector/complete')

/** A provider's consent page leads here. What the desktop application began is saved there, not in the browser. */
export function ConnectorResultPage() {
  const { client, state: currentState } = route.useSearch()
  // A connector name outside the schema gives undefined rather than throwing, and is then handled
  // like a missing `state`.
  const connector = fileConnectorSchema.safeParse(route.useParams().connector).data
  // The `state` works once, and leaves the address before anything else happens.
  const [state] = useState(currentState)
  const isForDesktop = client === 'desktop'
  const navigate = useNavigate()
  const showResult = useConnectorResultHandler({ announce: true, replace: true })
  const { mutate: claim } = useClaimConnector({
    onSuccess: showResult,
    // `failed` is the input of the mutation, so the message names the connector that was being
    // claimed.
    onError: (_, failed) => {
      toast.error(t('connectorResult.claimError', { product: connectorName(failed.connector) }))
      void navigate({ to: '/settings/connections', replace: true })
    },
  })
  useRunOnce(() => {
    if (!connector || !state) {
      void navigate({ to: '/settings/connections', replace: true })
      return
    }
    // The new search holds `client` alone, so a reload finds no `state` and ends in the settings.
    // The copy kept from the first render still serves the claim and the handoff.
    void navigate({ to: '.', search: { client }, replace: true })
    if (!isForDesktop) claim({ connector, state })
  })
  return (
    <PublicPageFrame>
      {isForDesktop && connector && state ? (
        <ConnectorDesktopHandoff connector={connector} state={state} />
      ) : (
        <WorkingView text={t('calendarResult.claiming')} />
      )}
    </PublicPageFrame>
  )
}

/**
 * The automatic opening and the button follow the same link, `state` included.
 */
function ConnectorDesktopHandoff({ connector, state }: { connector: Connector; state: string }) {
  const link = desktopConnectorsLink(connector, state)
  useAutomaticDesktopLink(link)
  return (
    <IntegrationResultCard
      outcome="success"
      title={t('connectorResult.desktop.title')}
      body={t('connectorResult.desktop.body', { product: connectorName(connector) })}
      backLabel={t('connectorResult.desktop.back')}
      fallback={t('connectorResult.desktop.fallback')}
      onBack={() => followDesktopLink(link)}
    />
  )
}
