import { ListError } from '@/components/lists/list-error'
import { useNow } from '@/hooks/use-now'
import { t } from '@/i18n'
import { useSessionsWidgetData } from '@/services/appointments'
import { CalendarNotice } from './calendar-notice'
import { ConnectToolsCard } from './connect-tools-card'
import { NextSessionCard } from './next-session-card'
import { StartSessionCard } from './start-session-card'
import { UpcomingSessionsCard } from './upcoming-sessions-card'
import { useConnectOffer } from './use-connect-offer'

/** What the day holds, and what keeps it from showing all. */
export function SessionsWidget() {
  const now = useNow()
  const day = useSessionsWidgetData(now)
  const connectOffer = useConnectOffer(day)
  const isWeekEmpty = !day.isLoading && !day.isLoadingError && !day.next && day.upcoming.length === 0
  return (
    <div className="grid gap-4">
      {day.calendarNotice && (
        <CalendarNotice problem={day.calendarNotice} isRetrying={day.isRetrying} onRetry={day.retry} />
      )}
      {day.isError && !day.isLoadingError && (
        <ListError text={t('common.list.outdated')} isRetrying={day.isRetrying} onRetry={day.retry} />
      )}
      {isWeekEmpty ? (
        <StartSessionCard />
      ) : (
        <div data-slot="home-cards" className="grid gap-4 lg:grid-cols-2">
          <NextSessionCard day={day} now={now} />
          <UpcomingSessionsCard day={day} now={now} />
        </div>
      )}
      {connectOffer && !day.isLoading && <ConnectToolsCard {...connectOffer} />}
    </div>
  )
}
