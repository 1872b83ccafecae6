import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const CalendarResultPage = () => <PagePlaceholder title={t('calendarResult.claiming')} />
