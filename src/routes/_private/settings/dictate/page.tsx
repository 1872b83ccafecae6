import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const DictateSettingsPage = () => <SettingsPagePlaceholder title={t('settings.tabs.dictate')} />
