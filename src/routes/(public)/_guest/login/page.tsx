import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const LoginPage = () => <PagePlaceholder title={t('login.heroTitle')} />
