import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const ProfilePage = () => <SettingsPagePlaceholder title={t('settings.profile.title')} />
