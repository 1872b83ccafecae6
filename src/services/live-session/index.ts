export * from './records'
export { getLiveVisitState, useLiveVisitStore } from './live-visit/live-visit-store'
export * from './live-visit/live-visit-hooks'
export * from './live-visit/recording-guards'
export { useWatchedVisitsStore } from './live-visit/watched-visits'

export { usePauseAndResume } from './start/pause-and-resume'
export { useOpenSessionPage, useStartVisitSession } from './start/start-visit-session'
export { useSessionStartPending, withSessionStartPending } from './start/session-start-pending'
export { useInstantSession, useStartInstantSession } from './start/instant-session'
export { useOpenCalendarEventAsVisit } from './start/open-event-as-visit'
export {
  ACTIVE_SESSION_CONFIRM_COPY,
  useStartUnlessSessionActive,
  type ActiveSessionConfirm,
  type StartIntent,
} from './start/active-session'
export { useDesktopStartRequests } from './start/desktop-start-requests'
export { useSessionStarts } from './start/session-starts'

export { endWithoutLastWords } from './end/complete-visit'
export { useCompleteVisit } from './end/use-complete-visit'
export { useEndClosedSession, useEndSessionIfClosed } from './end/end-closed-session'
export { finishEnd, useFinishEnd } from './end/finish-end'
export { areLastWordsLate, useIsEndLate } from './end/ending'
export { showEndFailed, useQueuedCompletion } from './end/queued-completion'
export { keepRecordingAfterCall, useCallOfSession } from './calls/after-call'

export { useScopedVisitUpdate } from './visit-changes/scoped-visit-update'
export { trackRecordingInterrupted } from './visit-changes/recording-reports'

export { useNotchRequests } from './desktop/use-widget-requests'
export { useNotchStateSync } from './desktop/use-widget-state-sync'

export { useExtensionMessageRouter } from './from-extension/message-router'
export { useExtensionSessions } from './from-extension/extension-sessions'

export { useTranscriptionEngineEvents } from './background/engine-events'
export { useWidgetAudioLevelFeed } from './background/widget-level'
export { useOpenRequestedVisit, useTranscriptReadyNotice } from './background/transcript-ready'
export { useStoppedUploadNotice } from './background/missing-note'
export { useAudioAlerts } from './background/refused-audio'
export { useMaxSessionSeconds } from './background/session-limit-timer'
export { useSessionDurationLimit, useSessionEndingSoonWarning } from './background/session-limit'
export {
  isRecordedInAnyWindow,
  useHoldSession,
  useIsRecorderKnown,
  useRecordedElsewhere,
} from './background/hold-session'
export { useKeepScreenOn } from './background/keep-screen-on'
export { useHasSessionToFinish } from './background/session-to-finish'
export { addToSessionNotes } from './saving/add-to-notes'
export {
  useAnswerSaveRequests,
  usePersonalNotesAutosave,
  usePersonalNotesSeed,
  useTranscriptAutosave,
} from './background/autosave-hooks'
import './background/sign-out'
import './background/unfinished-session'
import './visit-changes/recording-effects'
