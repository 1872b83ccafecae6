import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ForgotPasswordPage = () => <PagePlaceholder title={t('forgotPassword.title')} />
