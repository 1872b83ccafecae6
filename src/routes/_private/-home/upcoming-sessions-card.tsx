import { Link } from '@tanstack/react-router'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { t } from '@/i18n'
import { appointmentKey, type useSessionsWidgetData } from '@/services/appointments'
import { HomeCardFrame } from './home-card-frame'
import { UpcomingRow } from './upcoming-row'

type CardProps = { day: ReturnType<typeof useSessionsWidgetData>; now: Date }

export const UpcomingSessionsCard = ({ day, now }: CardProps) => (
  <HomeCardFrame
    title={t('home.upcoming.title')}
    action={
      <Button variant="tertiary" size="flush" className="min-w-0" asChild>
        <Link to="/visits">{t('home.upcoming.viewAll')}</Link>
      </Button>
    }
    skeleton="rows"
    isLoading={day.isLoading}
    isError={day.isLoadingError}
    isRetrying={day.isRetrying}
    onRetry={day.retry}
  >
    {day.upcoming.length === 0 ? (
      <QuietScheduleNotice />
    ) : (
      <ul className="grid grid-cols-1 gap-1">
        {day.upcoming.map((appointment) => (
          <UpcomingRow
            key={appointmentKey(appointment)}
            appointment={appointment}
            profiles={day.profiles}
            now={now}
          />
        ))}
      </ul>
    )}
  </HomeCardFrame>
)

const QuietScheduleNotice = () => (
  <EmptyState
    bordered={false}
    className="grow justify-center p-4"
    icon={Icons.Calendar}
    title={t('home.empty.quiet.title')}
    description={t('home.empty.quiet.body')}
  />
)
