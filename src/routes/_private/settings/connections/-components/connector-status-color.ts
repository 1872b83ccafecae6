import type { ConnectorConnection } from '@/services/connectors'

export const CONNECTOR_STATUS_COLOR: Record<
  ConnectorConnection['status'],
  'disabled' | 'success' | 'danger'
> = {
  not_connected: 'disabled',
  connected: 'success',
  permission_not_granted: 'danger',
  access_lost: 'danger',
  personal_account: 'danger',
  different_account: 'danger',
  provider_no_response: 'danger',
}
