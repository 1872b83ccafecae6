import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const PatientPage = () => <PagePlaceholder title={t('patients.title')} />
