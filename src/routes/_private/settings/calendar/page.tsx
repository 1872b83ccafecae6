import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const CalendarSettingsPage = () => <SettingsPagePlaceholder title={t('settings.calendar.title')} />
