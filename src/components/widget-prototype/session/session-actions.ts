import { desktopBridge } from '@/config/environment/desktop-bridge'
import { startFromReminder } from '@/services/notifications'
import { DICTATION_SOURCE, SOURCE, WIDGET_EXPAND_TRIGGER } from '@desktop/analytics-source'
import type { AgendaSession } from '../agenda/agenda-sessions'
import type { AgendaState } from '../agenda/agenda-state'
import { acquireStartThrottle } from './start-throttle'

// What the widget asks of the main window, through the shell. In a browser there is nobody to ask.

type AgendaStatus = AgendaState['status']

export const requestLoginFromWidget = () => desktopBridge()?.notchRequestLogin()

export const openCalendarSettingsFromWidget = () => desktopBridge()?.widgetRequestOpenCalendarSettings()

export const showMainWindow = () => desktopBridge()?.showMainWindow()

export const reportWidgetExpanded = () => desktopBridge()?.widgetReportExpanded(WIDGET_EXPAND_TRIGGER.CLICK)

export const toggleHandsFreeFromWidget = () =>
  desktopBridge()?.dictateToggleHandsFree(DICTATION_SOURCE.WIDGET)

export function togglePauseFromWidget(status: 'recording' | 'paused') {
  if (status === 'paused') desktopBridge()?.notchRequestResume(SOURCE.WIDGET)
  else desktopBridge()?.notchRequestPause(SOURCE.WIDGET)
}

/** Whether the request went out. */
export function endSessionFromWidget(visitId: number): boolean {
  const shell = desktopBridge()
  shell?.notchRequestEndVisit(visitId, SOURCE.WIDGET)
  shell?.showMainWindow()
  return shell !== undefined
}

/** Whether the request went out. */
export function startInstantSessionFromWidget(status: AgendaStatus): boolean {
  const shell = shellForStart(status)
  shell?.toastStartTelehealth(SOURCE.WIDGET)
  return shell !== undefined
}

export function startSessionFromWidget({ startAction }: AgendaSession, status: AgendaStatus) {
  if (shellForStart(status)) void startFromReminder(startAction, SOURCE.WIDGET)
}

/** While another session is live: the main window asks before it replaces that one, then opens the meeting. */
export function switchSessionFromWidget({ startAction }: AgendaSession, status: AgendaStatus) {
  const shell = shellForStart(status)
  if ('visitId' in startAction) {
    shell?.reminderStart(startAction.visitId, SOURCE.WIDGET)
  } else {
    const { event } = startAction
    shell?.reminderStartFromEvent({ event, joinedMeet: false, analyticsSource: SOURCE.WIDGET })
  }
}

/** Nothing while no session can start. A start that was only turned away does not hold up the next one. */
function shellForStart(status: AgendaStatus) {
  const shell = desktopBridge()
  return shell && !redirectBlockedStart(status) && acquireStartThrottle(performance.now()) ? shell : undefined
}

/** Leads to what must be done before a session can start. */
function redirectBlockedStart(status: AgendaStatus): boolean {
  if (status === 'signedOut') requestLoginFromWidget()
  else if (status === 'baaRequired' || status === 'updateRequired' || status === 'cannotRecord')
    showMainWindow()
  else return false
  return true
}
