import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ProjectPage = () => <PagePlaceholder title={t('projects.title')} />
