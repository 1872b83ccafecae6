import {
  EXTENSION_ALERT,
  POPUP_OPENED_BY,
  POPUP_VIEW_KIND,
  REMINDER_ACTION,
} from '@/services/browser-extension/constants'
import type { PopupOpenedBy } from '@/services/browser-extension/types'
import { alertCopy, unnamedReminderCopy } from '../shared/alert-copy'
import { copy } from '../shared/copy'
import type { PopupAlert } from '../shared/messages'
import {
  noCallYetContent,
  startCallContent,
  telehealthInstructions,
  toolbarClickContent,
} from './call-content'
import { GO_TO_APP, OPEN_APP, VIEW_SESSION } from './common-actions'
import { mayNotRecordContent, startFailedContent, startingContent } from './outcome-content'
import type { PopupAction, PopupContent, PopupMenu } from './popup-content'
import type { PopupView, ViewOf } from './popup-state'
import { recordingPillFor } from './recording-pill'

interface Opening {
  /** Null where the browser does not say over which tab the popup stands. */
  tabId: number | null
  /** What the application reports, other than the next session. */
  alert: PopupAlert | null
  /** The clinician chose a telehealth session where no call is. */
  isInstructing: boolean
  openedBy: PopupOpenedBy
}

/** What the popup shows for a view, in words and buttons. */
export function contentFor(
  view: PopupView,
  { tabId, alert, isInstructing, openedBy }: Opening,
): PopupContent {
  switch (view.kind) {
    case POPUP_VIEW_KIND.STARTING:
      return startingContent(view.platform)
    case POPUP_VIEW_KIND.AWAITING_CALL_CLICK:
      return view.platform
        ? toolbarClickContent('browserExtension.popup.telehealthTitle', view)
        : noCallYetContent()
    case POPUP_VIEW_KIND.RECORDING:
      return recording(view, alert)
    case POPUP_VIEW_KIND.MAY_NOT_RECORD:
      return mayNotRecordContent()
    case POPUP_VIEW_KIND.START_FAILED:
      return startFailedContent(view.failure.reason, { platform: view.platform, isCallTab: true })
    case POPUP_VIEW_KIND.CALL:
      return view.canCapture
        ? startCallContent(view, tabId)
        : toolbarClickContent('notch.meetingPrompt.detected', view)
    case POPUP_VIEW_KIND.CALL_ELSEWHERE:
      return {
        title: copy('browserExtension.popup.callElsewhere.title'),
        platform: view.platform,
        body: copy('browserExtension.popup.callElsewhere.body'),
        primary: { label: copy('browserExtension.popup.goToCall'), request: { type: 'focus-call' } },
      }
    case POPUP_VIEW_KIND.REMINDER:
      return {
        ...(openedBy === POPUP_OPENED_BY.CLICK ? alertCopy(view.alert) : unnamedReminderCopy(view.alert)),
        primary: reminderAction(view),
      }
    case POPUP_VIEW_KIND.NO_CALL:
      return isInstructing ? telehealthInstructions(view) : noCall(view)
  }
}

function recording(view: ViewOf<'recording'>, alert: PopupAlert | null): PopupContent {
  const { platform, paused, recordingStartedAt: startedAt, recordedSeconds } = view
  return {
    recording: { startedAt, recordedSeconds, pill: recordingPillFor(alert, paused) },
    platform,
    note: alert ? undefined : copy('browserExtension.popup.recording.note'),
    primary: wayToSession(alert),
    secondary: {
      label: copy('browserExtension.call.endSession'),
      request: { type: 'end-session' },
      ignoresEnter: true,
      confirm: true,
    },
  }
}

/** What is wrong is put right in the application. */
function wayToSession(alert: PopupAlert | null): PopupAction {
  switch (alert?.kind) {
    case EXTENSION_ALERT.RECORDING_INTERRUPTED:
      return OPEN_APP
    case EXTENSION_ALERT.NO_AUDIO:
    case EXTENSION_ALERT.SAVE_ERROR:
      return GO_TO_APP
    case EXTENSION_ALERT.TRANSCRIPTION_ERROR:
    case EXTENSION_ALERT.SESSION_ENDING_SOON:
    case EXTENSION_ALERT.SESSION_AUTO_CLOSED:
    case EXTENSION_ALERT.UPCOMING_SESSION:
    case undefined:
      return VIEW_SESSION
  }
}

/** Only a page of the application knows the meeting. */
function reminderAction({ alert, appConnected }: ViewOf<'reminder'>): PopupAction | undefined {
  if (!appConnected) return OPEN_APP
  if (alert.reminderAction === REMINDER_ACTION.JOIN_MEETING && alert.reminderId) {
    return {
      icon: 'video',
      label: copy('visits.calendar.event.joinMeet'),
      request: { type: 'act-on-reminder', reminderId: alert.reminderId },
    }
  }
  return undefined
}

const INSTANT_SESSIONS: PopupMenu = {
  icon: 'plus',
  label: copy('sidebar.startInstantSession'),
  items: [
    { icon: 'user', label: copy('newVisit.visitTypes.inPerson.label'), visitType: 'in_person' },
    { icon: 'video', label: copy('newVisit.visitTypes.telehealth.label'), visitType: 'telehealth' },
    { icon: 'audio-lines', label: copy('newVisit.visitTypes.dictation.label'), visitType: 'dictation' },
  ],
}

const noCall = ({ canStartInstantSession }: ViewOf<'no-call'>): PopupContent => ({
  title: copy('browserExtension.popup.noCall.title'),
  body: copy('browserExtension.popup.noCall.body'),
  primary: GO_TO_APP,
  menu: canStartInstantSession ? INSTANT_SESSIONS : undefined,
  footnote: copy('browserExtension.popup.noCall.hint'),
})
