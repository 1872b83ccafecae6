import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const HomePage = () => <PagePlaceholder title={t('sidebar.home')} action={<StartNewSessionMenu />} />
