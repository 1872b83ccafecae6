import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { isDayDone, type useSessionsWidgetData } from '@/services/appointments'
import { HomeCardFrame } from './home-card-frame'
import { NextSessionPanel } from './next-session-panel'

type CardProps = { day: ReturnType<typeof useSessionsWidgetData>; now: Date }

export const NextSessionCard = ({ day, now }: CardProps) => (
  <HomeCardFrame
    title={t('home.next.title')}
    action={<StartNewSessionMenu size="sm" variant="secondary" />}
    skeleton="panel"
    isLoading={day.isLoading}
    isError={day.isLoadingError}
    isRetrying={day.isRetrying}
    onRetry={day.retry}
  >
    {day.next ? (
      <NextSessionPanel appointment={day.next} profiles={day.profiles} now={now} />
    ) : (
      <DayDoneCard now={now} />
    )}
  </HomeCardFrame>
)

function DayDoneCard({ now }: { now: Date }) {
  const isDone = isDayDone(now)
  return (
    <EmptyState
      bordered={false}
      className="grow justify-center p-4"
      icon={isDone ? Icons.Moon : Icons.Sun}
      title={t(isDone ? 'widget.sessions.dayDone.title' : 'widget.sessions.dayDone.clearTitle')}
      description={t('home.next.dayDoneBody')}
    />
  )
}
