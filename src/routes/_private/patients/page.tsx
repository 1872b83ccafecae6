import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const PatientsPage = () => <PagePlaceholder title={t('patients.title')} />
