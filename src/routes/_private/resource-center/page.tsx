import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ResourceCenterPage = () => <PagePlaceholder title={t('resourceCenter.title')} />
