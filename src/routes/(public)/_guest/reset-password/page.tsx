import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ResetPasswordPage = () => <PagePlaceholder title={t('resetPassword.title')} />
