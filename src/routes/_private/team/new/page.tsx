import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const NewTeamPage = () => <PagePlaceholder title={t('teams.setup.title')} />
