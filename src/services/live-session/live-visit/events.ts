/*
 * Types for describing what happens to a visit and what follows from it. A value of the event
 * union carries its kind in `type` plus the data that kind needs; the helper types below it derive
 * the kinds from the union and tie each one to a step. Adding a member to the union therefore also
 * adds a key that `Steps<EventType>` demands.
 */
import type { LiveTranscriptionStatus, LiveTurn } from '@/services/transcription'
import type { InterruptionReason, RecordingInterruption, VisitDetail } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import type { EndedCall } from '@desktop/bridge-records'
import type { KeptWords } from './other-window-steps'
import type { AutoSaveStatus, LiveVisit, SavedNotes, SavedRecording } from './records'

/** What the engine says of itself when a visit is opened. */
export interface EngineSnapshot {
  /**
   * While true, `openVisit` leaves the current status and start time alone instead of taking them
   * from the stored visit.
   */
  isActive: boolean
  /**
   * Read by `openVisit` only while `isActive` is true; otherwise the stored visit decides whether
   * the preview has ended.
   */
  isRecordingWithoutPreview: boolean
}

/** Everything that can happen to the visit being recorded. */
export type LiveVisitEvent =
  | { type: 'opened'; visit: VisitDetail; engine: EngineSnapshot }
  | { type: 'left' }
  | { type: 'storedRead'; visit: VisitDetail }
  | { type: 'wordsRestored'; kept: KeptWords }
  | { type: 'pausedOnPurpose' }
  | { type: 'started' }
  | { type: 'completionBegan'; endedCall: EndedCall | null }
  | { type: 'completionFailed' }
  | { type: 'ended' }
  | { type: 'endRefused' }
  | { type: 'audioHeard' }
  | { type: 'quietHeard'; seconds: number }
  | { type: 'reconnected' }
  | { type: 'turnHeard'; turn: LiveTurn }
  | { type: 'speakerRevised'; turn: LiveTurn }
  | { type: 'recordingSaved'; recording: SavedRecording }
  | { type: 'transcriptionStatusChanged'; status: LiveTranscriptionStatus }
  | { type: 'livePreviewChanged'; hasEnded: boolean }
  | { type: 'interrupted'; reason: InterruptionReason; micAccessDenied: boolean }
  | { type: 'interruptionReported'; key: string }
  | { type: 'interruptionsSaved'; interruptions: readonly RecordingInterruption[] }
  | { type: 'savingFailed' }
  | { type: 'savingRecovered' }
  | { type: 'transcriptionRefused' }
  | { type: 'notesTyped'; text: string; source: Source }
  | { type: 'notesLoaded'; text: string }
  | { type: 'notesSent'; text: string }
  | { type: 'notesSaved'; notes: SavedNotes }
  | { type: 'autoSaveStatusChanged'; status: AutoSaveStatus }

export type EventType = LiveVisitEvent['type']
/**
 * `EventOf<'quietHeard'>`, for example, is the one member with `seconds`.
 */
export type EventOf<Type extends EventType> = Extract<LiveVisitEvent, { type: Type }>

/** What each kind of event changes. */
export type Steps<Type extends EventType> = {
  /**
   * A step returns just the fields it changes, so an empty object changes nothing.
   */
  [Each in Type]: (live: LiveVisit, event: EventOf<Each>, now: number) => Partial<LiveVisit>
}
