import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const SorvantaHandoffPage = () => <PagePlaceholder title={t('login.preparingWorkspace')} />
