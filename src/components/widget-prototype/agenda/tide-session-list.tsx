/*
 * Arranges a ready agenda from top to bottom: a card for the next session or a block saying none
 * is left, one group of further sessions, and the calendar notice. The props for starting a
 * session pass through unchanged to the card and the rows.
 */
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { isDayDone } from '@/services/appointments/records'
import type { AgendaState } from './agenda-state'
import { CalendarNoticeRow } from './calendar-notice-row'
import { SessionGroup } from './session-group'
import type { SessionStart } from './session-start'
import { TideNextSession } from './tide-next-session'
import type { CalendarNotice } from './use-widget-calendar-notice'
import { WidgetStatusBlock } from './widget-status-block'

export interface TideSessionListProps extends SessionStart {
  /**
   * Narrowed to the ready state, so the caller has to rule out the others first.
   */
  agenda: Extract<AgendaState, { status: 'ready' }>
  calendarNotice: CalendarNotice | null
  now: Date
}

/** The next session, then the rest of today; a day without more also shows how tomorrow begins. */
export function TideSessionList({ agenda, calendarNotice, now, ...start }: TideSessionListProps) {
  // Of three sessions, the first becomes the card and two are listed as later today. With one or
  // none, `later` is empty and tomorrow's session, if there is one, takes the group's place.
  const [next, ...later] = agenda.sessions
  return (
    <div className="grid grid-cols-1 gap-4">
      {next ? <TideNextSession session={next} now={now} {...start} /> : <DayDoneBlock now={now} />}
      {later.length > 0 ? (
        <SessionGroup title={t('widget.sessions.laterToday')} sessions={later} {...start} />
      ) : (
        agenda.tomorrowSession && (
          <SessionGroup
            title={t('widget.sessions.tomorrow')}
            sessions={[agenda.tomorrowSession]}
            {...start}
          />
        )
      )}
      {calendarNotice && <CalendarNoticeRow notice={calendarNotice} />}
    </div>
  )
}

/**
 * Both variants mean that no session is left today; `isDayDone` just picks between the moon and
 * the sun with their titles.
 */
const DayDoneBlock = ({ now }: { now: Date }) => (
  <WidgetStatusBlock
    size="lg"
    {...(isDayDone(now)
      ? { icon: Icons.Moon, title: t('widget.sessions.dayDone.title') }
      : { icon: Icons.Sun, title: t('widget.sessions.dayDone.clearTitle') })}
  />
)
