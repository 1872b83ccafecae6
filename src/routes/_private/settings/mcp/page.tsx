import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const AssistantClientsPage = () => <SettingsPagePlaceholder title={t('settings.mcp.title')} />
