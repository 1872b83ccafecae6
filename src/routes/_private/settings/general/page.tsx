import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const GeneralSettingsPage = () => <SettingsPagePlaceholder title={t('settings.general.title')} />
