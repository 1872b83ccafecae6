import { PageHeader } from '@/components/kit/data/page-header'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { useShouldOfferCalendarConnection } from '@/services/google-calendar'
import { CalendarConnectionOffer, CalendarToolbarConnectLink } from './-page/calendar-connection-offer'
import { SlotDraftHost } from './-page/slot-draft-host'
import { useScheduleNowParam } from './-page/use-schedule-now-param'
import { useSlotDraft } from './-page/use-slot-draft'

/** The week: the clinician's sessions, and beside them the events of Google Calendar. */
export function CalendarPage() {
  const state = useSlotDraft()
  const isConnectionOffered = useShouldOfferCalendarConnection()
  useScheduleNowParam(state.openAtNow)
  return (
    <>
      <PageHeader
        layout="bordered"
        title={t('visits.calendarPage.title')}
        subtitle={t('visits.calendarPage.subtitle')}
        action={
          <div className="max-md:hidden">
            <StartNewSessionMenu onSchedule={() => state.openAtNow(null)} />
          </div>
        }
      />
      <SlotDraftHost
        state={state}
        layerConnectSlot={isConnectionOffered ? <CalendarToolbarConnectLink /> : null}
      />
      {isConnectionOffered && <CalendarConnectionOffer />}
    </>
  )
}
