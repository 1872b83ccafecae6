import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const DrivePickPage = () => <PagePlaceholder title={t('drivePick.opening')} />
