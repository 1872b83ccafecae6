import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const TrashPage = () => <PagePlaceholder title={t('trash.title')} />
