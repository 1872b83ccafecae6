import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const SessionPage = () => <PagePlaceholder title={t('visits.page.title')} />
