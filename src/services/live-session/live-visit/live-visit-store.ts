import { create } from 'zustand'
import type { LiveTranscriptionStatus, LiveTurn } from '@/services/transcription'
import type { InterruptionReason, RecordingInterruption, VisitDetail } from '@/services/visits'
import type { Source } from '@desktop/analytics-source'
import type { EndedCall } from '@desktop/bridge-records'
import { engineSnapshot } from './engine-snapshot'
import type { LiveVisitEvent } from './events'
import { hasOpenInterruption } from './fault-steps'
import { nextLiveVisit } from './next-live-visit'
import type { KeptWords } from './other-window-steps'
import {
  INITIAL_LIVE_VISIT_STATE,
  type AutoSaveStatus,
  type LiveVisit,
  type SavedNotes,
  type SavedRecording,
} from './records'

/** The only ways to change the visit being recorded: each tells what happened, `nextLiveVisit` what becomes of it. */
const actions = {
  /** Ignored while another visit is being recorded or saved. */
  hydrateFromVisit: (visit: VisitDetail) => tell({ type: 'opened', visit, engine: engineSnapshot() }),
  resetVisit: () => tell({ type: 'left' }),

  startVisit: () => tell({ type: 'started' }),
  beginCompletion: (endedCall: EndedCall | null = null) => tell({ type: 'completionBegan', endedCall }),
  abortCompletion: () => tell({ type: 'completionFailed' }),
  endVisit: () => tell({ type: 'ended' }),
  /** The backend did not take the end after all. */
  reopenVisit: () => tell({ type: 'endRefused' }),

  /** Whether it records is the engine's to tell; the visit follows. */
  setTranscriptionStatus: (status: LiveTranscriptionStatus) =>
    tell({ type: 'transcriptionStatusChanged', status }),
  /** Told with every piece of audio; to know each second that it comes is enough. */
  hearAudio: () => {
    const { recordingStartedAt, audioHeardAt } = getLiveVisitState()
    const isNews = audioHeardAt === null || Math.abs(Date.now() - audioHeardAt) >= 1_000
    if (recordingStartedAt !== null && isNews) tell({ type: 'audioHeard' })
  },
  addQuietSeconds: (seconds: number) => tell({ type: 'quietHeard', seconds }),
  countReconnect: () => tell({ type: 'reconnected' }),

  applyTurn: (turn: LiveTurn) => tell({ type: 'turnHeard', turn }),
  reviseSpeaker: (turn: LiveTurn) => tell({ type: 'speakerRevised', turn }),
  markRecordingSaved: (recording: SavedRecording) => tell({ type: 'recordingSaved', recording }),
  /** Another window or device may have saved more of the visit. */
  takeStored: (visit: VisitDetail) => tell({ type: 'storedRead', visit }),
  markPausedOnPurpose: () => tell({ type: 'pausedOnPurpose' }),
  restoreKeptWords: (kept: KeptWords) => tell({ type: 'wordsRestored', kept }),
  setLivePreviewEnded: (hasEnded: boolean) => tell({ type: 'livePreviewChanged', hasEnded }),

  /** True when this began an interruption; false when one was open already. */
  markInterrupted: (reason: InterruptionReason, micAccessDenied = false) => {
    const isNew = !hasOpenInterruption(getLiveVisitState())
    tell({ type: 'interrupted', reason, micAccessDenied })
    return isNew
  },
  /** True for the first report of its kind since the last start or resume. */
  claimInterruptionReport: (key: string) => {
    if (getLiveVisitState().reportedInterruptions.includes(key)) return false
    tell({ type: 'interruptionReported', key })
    return true
  },
  markRecordingInterruptionsSaved: (interruptions: readonly RecordingInterruption[]) =>
    tell({ type: 'interruptionsSaved', interruptions }),
  lockOnSaveFailure: () => tell({ type: 'savingFailed' }),
  clearSaveFailureLock: () => tell({ type: 'savingRecovered' }),
  lockOnTranscriptionUnavailable: () => tell({ type: 'transcriptionRefused' }),

  setPersonalNotes: (text: string, source: Source) => tell({ type: 'notesTyped', text, source }),
  seedPersonalNotes: (text: string) => tell({ type: 'notesLoaded', text }),
  markPersonalNotesSent: (text: string) => tell({ type: 'notesSent', text }),
  markPersonalNotesSaved: (notes: SavedNotes) => tell({ type: 'notesSaved', notes }),
  setAutoSaveStatus: (status: AutoSaveStatus) => tell({ type: 'autoSaveStatusChanged', status }),
}

export const useLiveVisitStore = create<LiveVisit & typeof actions>(() => ({
  ...INITIAL_LIVE_VISIT_STATE,
  ...actions,
}))

/** State and actions, outside the screens. */
export const getLiveVisitState = useLiveVisitStore.getState

function tell(event: LiveVisitEvent) {
  useLiveVisitStore.setState((live) => nextLiveVisit(live, event, Date.now()))
}
