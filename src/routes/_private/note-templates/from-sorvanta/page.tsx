import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const SorvantaImportPage = () => <PagePlaceholder title={t('noteTemplates.newTemplate')} />
