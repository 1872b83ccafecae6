import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { useSettingsPageHeader } from '../-components/settings-page-header'
import { McpConnectionsList } from './-components/mcp-connections-list'
import { McpSetupGuide } from './-components/mcp-setup-guide'

/** The outside AI assistants that may read for the user. */
export function AssistantClientsPage() {
  useSettingsPageHeader({
    title: t(env.CONNECTORS_ENABLED ? 'settings.mcp.titleAssistants' : 'settings.mcp.title'),
    description: t('settings.mcp.subtitle'),
    hasBack: true,
  })
  return (
    <div className="grid grid-cols-1 gap-6">
      <McpConnectionsList />
      <McpSetupGuide />
    </div>
  )
}
