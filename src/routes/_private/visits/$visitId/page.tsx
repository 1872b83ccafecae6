import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const VisitPage = () => <PagePlaceholder title={t('visits.page.title')} />
