import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const NoteTemplatesPage = () => <PagePlaceholder title={t('noteTemplates.title')} />
