import {
  hasFullDriveAccess,
  resolveConnectorCopy,
  useConnectors,
  type Connector,
} from '@/services/connectors'

/** Under which texts a connector is shown; unknown for Google Drive until it is known how much of it may be read. */
export function useConnectorPresentation(connector: Connector) {
  const { data: overview, isPending } = useConnectors()
  return { isPending, presentation: resolveConnectorCopy(connector, hasFullDriveAccess(overview)) }
}
