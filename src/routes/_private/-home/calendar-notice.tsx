import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import type { CalendarProblem } from '@/services/appointments'
import { useGoogleCalendarConnection } from '@/components/google-calendar/use-google-calendar-connection'

type CalendarNoticeProps = { problem: CalendarProblem; isRetrying: boolean; onRetry: () => void }

/** Why events of the calendar may be missing below. */
export function CalendarNotice({ problem, isRetrying, onRetry }: CalendarNoticeProps) {
  const { connect, isConnecting } = useGoogleCalendarConnection()
  const action =
    problem === 'reconnect'
      ? { isLoading: isConnecting, onClick: connect }
      : { isLoading: isRetrying, onClick: onRetry }
  return (
    <div role="status" className="flex flex-wrap items-center gap-x-3 gap-y-1 text-sm">
      <Icons.TriangleAlert className="size-4 shrink-0 text-warning-foreground-subtle" />
      <span>{t(`widget.sessions.calendarNotice.${problem}.message`)}</span>
      <Button variant="secondary" size="sm" {...action}>
        {t(`widget.sessions.calendarNotice.${problem}.action`)}
      </Button>
    </div>
  )
}
