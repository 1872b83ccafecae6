import { t } from '@/i18n'
import { SettingsPagePlaceholder } from '@/routes/page-placeholder'

export const ReferralsPage = () => <SettingsPagePlaceholder title={t('settings.tabs.referrals')} />
