import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const EditNoteTemplatePage = () => <PagePlaceholder title={t('noteTemplates.title')} />
