import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ExampleImportPage = () => <PagePlaceholder title={t('noteTemplates.source.title')} />
