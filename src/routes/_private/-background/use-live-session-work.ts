import {
  useAnswerSaveRequests,
  useAudioAlerts,
  useCallOfSession,
  useFinishEnd,
  useHoldSession,
  useKeepScreenOn,
  useMaxSessionSeconds,
  useNotchStateSync,
  usePersonalNotesAutosave,
  usePersonalNotesSeed,
  useSessionDurationLimit,
  useSessionEndingSoonWarning,
  useTranscriptAutosave,
  useTranscriptionEngineEvents,
  useWidgetAudioLevelFeed,
} from '@/services/live-session'

/** Keeps a recording alive, saved and ended in time, whatever page is open. */
export function useLiveSessionWork() {
  useTranscriptionEngineEvents()
  useNotchStateSync()
  useWidgetAudioLevelFeed()
  useAudioAlerts()
  usePersonalNotesSeed()
  usePersonalNotesAutosave()
  useTranscriptAutosave()
  useAnswerSaveRequests()
  useCallOfSession()
  useFinishEnd()
  const limitSeconds = useMaxSessionSeconds()
  useSessionDurationLimit(limitSeconds)
  useSessionEndingSoonWarning(limitSeconds)
  useHoldSession()
  useKeepScreenOn()
}
