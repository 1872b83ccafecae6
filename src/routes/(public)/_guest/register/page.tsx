import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const RegisterPage = () => <PagePlaceholder title={t('register.title')} />
