import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const ConnectorResultPage = () => <PagePlaceholder title={t('connectorResult.claiming')} />
