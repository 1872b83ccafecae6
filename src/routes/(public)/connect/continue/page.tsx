import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ConnectContinuePage = () => <PagePlaceholder title={t('connectContinue.continuing')} />
