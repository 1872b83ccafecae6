import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ChatPage = () => <PagePlaceholder title={t('sidebar.chat')} />
