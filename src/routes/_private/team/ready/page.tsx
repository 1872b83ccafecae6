import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const TeamReadyPage = () => <PagePlaceholder title={t('teams.home.title')} />
