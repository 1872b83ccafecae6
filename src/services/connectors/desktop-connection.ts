import { useEffect } from 'react'
import { toast } from 'sonner'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useDesktopClaims } from '@/services/desktop-app'
import { useClaimConnector } from './change-connection'
import { connectorName, useConnectorResultHandler } from './connection-result'
import { reportDrivePick } from './drive-pick'
import { fileConnectorSchema } from './records'

const shellWithConnectors = () => (env.CONNECTORS_ENABLED ? desktopBridge() : undefined)

const grantId = ({ state }: { state: string }) => state

/** Finishes in the desktop application what the consent page in the system browser began. */
export function useDesktopConnectorClaim() {
  const { mutate } = useClaimConnector({
    onSuccess: useConnectorResultHandler(),
    onError: (_, { connector }) =>
      void toast.error(t('connectorResult.desktopClaimError', { product: connectorName(connector) })),
  })
  useDesktopClaims(shellWithConnectors()?.onConnectorClaim, grantId, ({ connector, state }) => {
    // The calendar has a claim of its own.
    const fileConnector = fileConnectorSchema.safeParse(connector).data
    if (fileConnector) mutate({ connector: fileConnector, state })
  })
}

export const useDesktopDrivePickedListener = () =>
  useEffect(() => shellWithConnectors()?.onDrivePicked(reportDrivePick), [])
