import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const ConnectionsPage = () => <SettingsPagePlaceholder title={t('settings.connections.title')} />
