import { t } from '@/i18n'
import { PagePlaceholder } from '@/routes/page-placeholder'

export const CalendarPage = () => <PagePlaceholder title={t('visits.calendarPage.title')} />
