import { useNow } from '@/hooks/use-now'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { refreshStaleWidgetQueries } from './agenda/agenda-queries'
import { useWidgetAgenda } from './agenda/use-widget-agenda'
import { useWidgetCalendarNotice } from './agenda/use-widget-calendar-notice'
import { useWidgetAudioLevel } from './dictation/use-widget-audio-level'
import { useWidgetDictationActivity } from './dictation/use-widget-dictation-activity'
import { FakeDesktop } from './fake-desktop'
import { useWidgetNotifications } from './notifications/use-widget-notifications'
import { WidgetCardAnchor } from './notifications/widget-card-anchor'
import {
  endSessionFromWidget,
  reportWidgetExpanded,
  showMainWindow,
  startInstantSessionFromWidget,
  startSessionFromWidget,
  switchSessionFromWidget,
  toggleHandsFreeFromWidget,
  togglePauseFromWidget,
} from './session/session-actions'
import { usePrepNotes } from './session/use-prep-notes'
import { useWidgetEnding } from './session/use-widget-ending'
import { useWidgetLiveSession } from './session/use-widget-live-session'
import { useWidgetStarting } from './session/use-widget-starting'
import { maskDoneDictation } from './tide/pill-mode'
import { TideStack } from './tide/tide-stack'

const CLOCK_TICK_MS = 30_000

/** The page of the transparent window that covers the screen and draws the widget at one of its edges. */
export function WidgetPrototypeApp() {
  const now = useNow(CLOCK_TICK_MS)
  const agenda = useWidgetAgenda(now)
  const calendarNotice = useWidgetCalendarNotice(agenda)
  const cards = useWidgetNotifications()
  const session = useWidgetLiveSession()
  const { isStarting, markStarting } = useWidgetStarting(session)
  const { isEnding, markEnding } = useWidgetEnding(session)
  const prep = usePrepNotes()
  const reported = useWidgetDictationActivity()
  const dictation = maskDoneDictation({ session, isStarting, dictation: reported })
  const levelRef = useWidgetAudioLevel(session.status === 'recording' || reported.state === 'listening')

  return (
    <div className="wp-stage fixed inset-0 overflow-clip">
      {!IS_DESKTOP_APP && <FakeDesktop />}
      <TideStack
        key={`${agenda.status === 'signedOut'}`} // the next person finds the widget folded
        agenda={agenda}
        calendarNotice={calendarNotice}
        now={now}
        session={session}
        isStarting={isStarting}
        isEnding={isEnding}
        dictation={dictation}
        levelRef={levelRef}
        prepNotes={prep.prepNotes}
        isPrepOpen={prep.isOpen}
        onEndSession={(visitId) => endSessionFromWidget(visitId) && markEnding()}
        onOpenApp={showMainWindow}
        onOpenSessions={() => {
          reportWidgetExpanded()
          refreshStaleWidgetQueries()
        }}
        onStartInstantSession={() => startInstantSessionFromWidget(agenda.status) && markStarting()}
        onStartSession={(chosen) =>
          session.status === 'idle'
            ? startSessionFromWidget(chosen, agenda.status)
            : switchSessionFromWidget(chosen, agenda.status)
        }
        onToggleDictation={toggleHandsFreeFromWidget}
        onTogglePause={togglePauseFromWidget}
        onTogglePrep={prep.toggle}
        renderNotifications={(context) => <WidgetCardAnchor {...cards} context={context} />}
      />
    </div>
  )
}
