import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ProjectsPage = () => <PagePlaceholder title={t('projects.title')} />
