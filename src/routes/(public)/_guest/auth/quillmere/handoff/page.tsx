import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const QuillmereHandoffPage = () => <PagePlaceholder title={t('login.preparingWorkspace')} />
