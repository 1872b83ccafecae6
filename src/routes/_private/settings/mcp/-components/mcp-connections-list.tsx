import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { notifyToast } from '@/components/kit/overlays/notify-toast'
import { EmptyState } from '@/components/kit/status/empty-state'
import { SettingsErrorCard } from '@/components/settings/settings-error-card'
import { SettingsRow } from '@/components/settings/settings-row'
import { SettingsRowsSkeleton } from '@/components/settings/settings-rows-skeleton'
import { SettingsSection } from '@/components/settings/settings-section'
import { t } from '@/i18n'
import { formatDate, formatDateTime } from '@/i18n/dates'
import { useDisconnectMcpConnection, useMcpConnections, type McpConnection } from '@/services/mcp'

export function McpConnectionsList() {
  const { data: connections, isError, isFetching, refetch } = useMcpConnections()
  if (connections) {
    return (
      <SettingsSection label={t('settings.mcp.listLabel')}>
        {connections.length === 0 ? (
          <EmptyState
            icon={Icons.Plug}
            title={t('settings.mcp.empty.title')}
            description={t('settings.mcp.empty.body')}
          />
        ) : (
          connections.map((connection) => <McpConnectionRow key={connection.id} connection={connection} />)
        )}
      </SettingsSection>
    )
  }
  return isError ? (
    <SettingsErrorCard
      title={t('settings.mcp.unavailable.title')}
      description={t('settings.mcp.unavailable.body')}
      retryLabel={t('settings.mcp.unavailable.retry')}
      isRetrying={isFetching}
      onRetry={() => void refetch()}
    />
  ) : (
    <SettingsRowsSkeleton rowCount={2} />
  )
}

function McpConnectionRow({ connection }: { connection: McpConnection }) {
  const { providerName: provider, connectedAt, lastUsedAt, expiresAt } = connection
  const { mutate: disconnect, isPending } = useDisconnectMcpConnection({
    onSuccess: () => notifyToast('success', t('settings.mcp.disconnect.success', { provider })),
    onError: () => notifyToast('error', t('settings.mcp.disconnect.error', { provider })),
  })
  const dates = [
    t('settings.mcp.connectedOn', { date: formatDate(connectedAt) }),
    lastUsedAt
      ? t('settings.mcp.lastUsed', { date: formatDateTime(lastUsedAt) })
      : t('settings.mcp.neverUsed'),
    t('settings.mcp.endsOn', { date: formatDate(expiresAt) }),
  ]
  return (
    <SettingsRow title={provider} description={dates.join(' · ')}>
      <ConfirmDialog
        isDanger
        title={t('settings.mcp.disconnect.title', { provider })}
        body={t('settings.mcp.disconnect.body', { provider })}
        keepLabel={t('settings.mcp.disconnect.cancel')}
        confirmLabel={t('settings.mcp.disconnect.confirm', { provider })}
        isPending={isPending}
        onConfirm={(close) => disconnect(connection.id, { onSuccess: close })}
        trigger={
          <Button
            variant="dangerTertiary"
            size="sm"
            isLoading={isPending}
            aria-label={t('settings.mcp.disconnect.triggerLabel', { provider })}
          >
            {t('settings.mcp.disconnect.trigger')}
          </Button>
        }
      />
    </SettingsRow>
  )
}
