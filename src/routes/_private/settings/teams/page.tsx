import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const TeamSettingsPage = () => <SettingsPagePlaceholder title={t('settings.tabs.teams')} />
