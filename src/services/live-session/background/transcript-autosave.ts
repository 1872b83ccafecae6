import { ANSWER_LIMIT_MS, startLimit } from '@/config/backend/own-request'
import { audioUploadQueue } from '@/services/audio-upload'
import { createAutosave, type SaveOutcome } from '@/services/autosave'
import { transcriptionEngine, type TranscriptionEngine } from '@/services/transcription'
import {
  isLiveVisitStatus,
  isOverVisitStatus,
  isPausedVisitStatus,
  isRunningVisitStatus,
} from '@/services/visits'
import { letGoOfEndedVisit } from '../end/auto-end-visit'
import { getLiveVisitState, useLiveVisitStore } from '../live-visit/live-visit-store'
import { isOpenInLiveVisitStore } from '../live-visit/recording-guards'
import { AUTO_SAVE_STATUS, type LiveVisit } from '../live-visit/records'
import { hasUnsavedRecording, isSameRecording } from '../live-visit/recording'
import { takeoverNews } from '../live-visit/takeover-steps'
import { followOtherWindows } from '../saving/other-windows/window-news'
import { hasRecordedMore } from '../saving/recording-update'
import { transcribeOwedAudio } from '../start/transcribe-owed-audio'
import { keepOwedAudio, findOwedAudio } from './keep-owed-audio'
import { createSaveFailureLock } from './save-failure-lock'
import { restoreKeptWords, restoreRecordedTime, sendKeptWords } from '../saving/left-page/restore-words'
import { saveOnLeave } from '../saving/left-page/save-on-leave'
import { saveTranscript } from '../saving/save-transcript'

/**
 * Saves the visit being recorded: 10 seconds after something new, at a pause and at a resume. A save that takes long
 * is let finish; the next one brings what is newest then.
 */

const TRANSCRIPT_AUTOSAVE_INTERVAL_MS = 10_000
/** Without new words only the duration grows. It tells other devices that somebody is heard. */
const TRANSCRIPT_RESAVE_AFTER_MS = 10_000

interface Autosave {
  /** Closes a visit that was completed elsewhere. */
  closeVisit: (visitId: number) => void
  /** Ends the session if its visit is gone, and gives whether it is. */
  endIfClosed: () => Promise<boolean>
  signal: AbortSignal
  engine?: Pick<TranscriptionEngine, 'stop'>
}

export function startTranscriptAutosave({
  closeVisit,
  endIfClosed,
  signal,
  engine = transcriptionEngine,
}: Autosave) {
  const lock = createSaveFailureLock(engine)
  let resave: ReturnType<typeof setTimeout>

  async function save(): Promise<SaveOutcome> {
    if ((await sendKeptWords(signal)) === 'unreachable') return 'unreachable'
    const live = getLiveVisitState()
    const { visitId } = live
    if (visitId === null || signal.aborted || !isLiveVisitStatus(live.visitStatus)) return 'saved'
    if (live.completionInProgress) return 'saved' // by the end itself; if that fails, it is news again
    if (!hasRecordedMore(live) && !live.saveFailureLocked) return 'saved'
    clearTimeout(resave)
    live.setAutoSaveStatus(AUTO_SAVE_STATUS.SAVING)
    const limit = startLimit(ANSWER_LIMIT_MS, signal)
    const result = await saveTranscript(visitId, limit.signal).finally(limit.end)
    if (signal.aborted) return 'saved'
    if (result.status === 'saved') {
      lock.saved()
      getLiveVisitState().setAutoSaveStatus(AUTO_SAVE_STATUS.SAVED)
      resave = setTimeout(saveAtOnce, TRANSCRIPT_RESAVE_AFTER_MS)
      return 'saved'
    }
    if (result.status === 'refused' && !(await endIfClosed())) lock.refused(result.error)
    if (result.status !== 'completedElsewhere') return 'unreachable'
    if (isOpenInLiveVisitStore(visitId)) closeVisit(visitId)
    return 'refused'
  }

  const autosave = createAutosave({
    save,
    restMs: TRANSCRIPT_AUTOSAVE_INTERVAL_MS,
    mostMs: TRANSCRIPT_AUTOSAVE_INTERVAL_MS,
  })

  function saveAtOnce() {
    autosave.changed()
    void autosave.flush()
  }

  keepOwedAudio(signal)
  followOtherWindows(() => void endIfClosed(), signal)
  takeUpReloaded()
  autosave.changed()
  window.addEventListener('pagehide', saveOnLeave, { signal })
  // The browser asks first, which gives a long transcript its time.
  window.addEventListener('beforeunload', () => void autosave.flush(), { signal })
  // The clinician may come from another window of the same visit, and have typed there.
  window.addEventListener('focus', saveAtOnce, { signal })
  // A paused session has nothing to save, and so would never hear that it was ended on another device.
  window.addEventListener('focus', () => void (isPaused() && endIfClosed()), { signal })
  const unsubscribe = useLiveVisitStore.subscribe((live, before) => {
    if (live.visitId !== before.visitId) {
      const hasKeptWords = takeUpReloaded()
      restoreRecordedTime()
      // Another device may end the session at any moment.
      if (hasKeptWords) saveAtOnce()
    }
    // An ended session goes on.
    else if (
      live.visitId !== null &&
      isOverVisitStatus(before.visitStatus) &&
      !isOverVisitStatus(live.visitStatus)
    )
      void findOwedAudio(live.visitId)
    if (live.visitId !== null && isEndedElsewhere(live, before)) void letGoOfEndedVisit(live.visitId)
    if (isResume(live, before) || isResume(before, live) || takeoverNews(live, before) === 'takenOverHere')
      saveAtOnce()
    else if (hasNews(live, before)) autosave.changed()
  })
  signal.addEventListener('abort', audioUploadQueue.onAudioToSendChange(restoreRecordedTime))
  signal.addEventListener('abort', () => {
    clearTimeout(resave)
    unsubscribe()
    autosave.drop()
  })
}

/** Gives whether the page before has left any words. */
function takeUpReloaded() {
  const { visitId, visitStatus } = getLiveVisitState()
  const hasKeptWords = restoreKeptWords()
  if (visitId !== null && isLiveVisitStatus(visitStatus)) {
    transcribeOwedAudio(visitId)
    void findOwedAudio(visitId)
  }
  return hasKeptWords
}

const isPaused = () => isPausedVisitStatus(getLiveVisitState().visitStatus)

const isResume = (live: LiveVisit, before: LiveVisit) =>
  isPausedVisitStatus(before.visitStatus) && isRunningVisitStatus(live.visitStatus)

/** The page has read so. Whatever ends a session here says that it does. */
const isEndedElsewhere = (live: LiveVisit, before: LiveVisit) =>
  live.visitId === before.visitId &&
  isLiveVisitStatus(before.visitStatus) &&
  isOverVisitStatus(live.visitStatus) &&
  !before.completionInProgress

const hasNews = (live: LiveVisit, before: LiveVisit) =>
  live.visitId !== null &&
  isLiveVisitStatus(live.visitStatus) &&
  (live.visitStatus !== before.visitStatus ||
    (before.completionInProgress && !live.completionInProgress) ||
    !isSameRecording(live, before) ||
    (hasUnsavedRecording(live) && !hasUnsavedRecording(before)))
