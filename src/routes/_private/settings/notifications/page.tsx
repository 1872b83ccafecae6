import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const NotificationSettingsPage = () => (
  <SettingsPagePlaceholder title={t('settings.notifications.title')} />
)
