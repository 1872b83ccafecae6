import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const AccessRestrictedPage = () => <PagePlaceholder title={t('baa.required.title')} />
