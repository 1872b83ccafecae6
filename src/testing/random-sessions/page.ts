import { QueryObserver } from '@tanstack/react-query'
import { queryClient } from '@/config/queries/query-client'
import { fakeBackend } from '@/config/testing/fake-backend'
import { audioUploadQueue, openAudioUploadQueue } from '@/services/audio-upload'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'
import { forgetRefusedWords, useRefusedWords } from '@/services/unfinished-work'
import {
  fetchVisit,
  isOverVisitStatus,
  isPlannedVisitStatus,
  isRunningVisitStatus,
  storeVisit,
  visitMutations,
  visitQueries,
  type VisitUpdateRequest,
} from '@/services/visits'
import { followEngine } from '@/services/live-session/background/engine-events'
import { followOtherDevices } from '@/services/live-session/background/other-devices'
import { letGoOfEndedVisit } from '@/services/live-session/end/auto-end-visit'
import { completeVisit } from '@/services/live-session/end/complete-visit'
import { getLiveVisitState } from '@/services/live-session/live-visit/live-visit-store'
import { hasUnsavedNotes as isTextMissing } from '@/services/live-session/live-visit/records'
import { hasLiveVisit } from '@/services/live-session/live-visit/recording-guards'
import { answerSaveRequests } from '@/services/live-session/saving/other-windows/ask-other-tabs-to-save'
import { giveWay } from '@/services/live-session/saving/other-windows/give-way'
import { startTranscriptAutosave } from '@/services/live-session/background/transcript-autosave'
import { beginRecording } from '@/services/live-session/start/begin-recording'
import { resumeOrStartTranscription } from '@/services/live-session/start/resume-transcription'
import { startNotesAutosave } from '@/services/live-session/saving/notes-autosave'
import { hearOfSilence, useOtherDevices } from '@/services/live-session/saving/other-devices/others'

/** The session's page without its screens: what they show, and what their buttons do. */

let left: AbortController | undefined
export const isOpen = () => left?.signal.aborted === false

export function openPage(answerRequest: Parameters<typeof fakeBackend>[0]) {
  fakeBackend(answerRequest)
  Object.assign(audioUploadQueue, openAudioUploadQueue())
  left = new AbortController()
  const close = [followEngine(transcriptionEngine), answerSaveRequests(giveWay)]
  left.signal.addEventListener('abort', () => close.forEach((end) => end()))
  startTranscriptAutosave({
    closeVisit: (visitId) => void letGoOfEndedVisit(visitId),
    endIfClosed: () => Promise.resolve(false),
    signal: left.signal,
  })
  startNotesAutosave({
    saveNotes: (id, personalNotes) => visitMutations.update({ id, personalNotes }),
    activeVisitId: () => null,
    signal: AbortSignal.any([left.signal]),
  })
  followOtherDevices(closeIfEnded, left.signal)
}

async function closeIfEnded() {
  const { visitId } = getLiveVisitState()
  if (visitId === null || !isOverVisitStatus((await fetchVisit(visitId)).status)) return
  if (hasLiveVisit(visitId) && !getLiveVisitState().completionInProgress) await letGoOfEndedVisit(visitId)
}

/** Nothing of the page stays but what it saved and what its tab remembers. */
export function leavePage() {
  dispatchEvent(new Event('pagehide'))
  crashPage()
}

/** It can't save anything more. */
export function crashPage() {
  left?.abort()
  void transcriptionEngine.stop({ dropBacklog: true })
  // The next page has an engine of its own, which knows nobody's voice.
  transcriptionEngine.start({ getToken: () => Promise.reject(new Error()) })
  void transcriptionEngine.stop({ dropBacklog: true })
  audioUploadQueue.setAside()
  getLiveVisitState().resetVisit()
  queryClient.clear()
}

export const live = getLiveVisitState
export { hasLiveVisit }
export const hasUnsavedNotes = () => isTextMissing(getLiveVisitState())

/** Lines that no record took. Their clinician reads them, and closes them. */
export function takeRefusedLines() {
  const { texts } = useRefusedWords.getState()
  forgetRefusedWords()
  return texts
}

/** Too soon for any session to be over. */
const CALLED_OFF_AFTER_MS = 50

/** Starts, and ends that are called off, as long as they are under way. */
export const underWay = new Set<object>()

function follow(change: Promise<unknown>) {
  const isOver = () => void underWay.delete(change)
  underWay.add(change)
  change.then(isOver, isOver)
}

/** Opens a visit's session page, which follows what it reads of it. */
export function showVisit(visitId: number) {
  const shown = new QueryObserver(queryClient, visitQueries.detail(visitId))
  const close = shown.subscribe(({ data }) => data && getLiveVisitState().hydrateFromVisit(data))
  left?.signal.addEventListener('abort', close)
}

export type Screen = 'recording' | 'audio is kept' | 'connecting' | 'paused'

/** What the clinician is told about the words that they say now. */
export function screen(): Screen {
  const { visitStatus, transcriptionStatus } = getLiveVisitState()
  const { RUNNING, CONNECTING, RECONNECTING, AUTO_RECONNECTING } = LIVE_TRANSCRIPTION_STATUS
  if (transcriptionStatus === CONNECTING || transcriptionStatus === RECONNECTING) return 'connecting'
  if (transcriptionStatus === AUTO_RECONNECTING) return 'audio is kept'
  const isRecording = isRunningVisitStatus(visitStatus) && transcriptionStatus === RUNNING
  return isRecording ? 'recording' : 'paused'
}

/** The page says that nobody is heard, here or on another device. */
export function isSilent() {
  const { status } = useOtherDevices.getState().others
  return hasLiveVisit() && screen() === 'paused' && ['silent', 'unknown', 'owing'].includes(status)
}

async function updateVisit(update: VisitUpdateRequest) {
  const visit = await visitMutations.update(update)
  storeVisit(visit)
  if (isRunningVisitStatus(update.status)) hearOfSilence(visit)
  if (isOverVisitStatus(update.status)) audioUploadQueue.endRecording(update.id)
  return visit
}

export const press = {
  start(visitId: number) {
    follow(beginRecording({ visitId, updateVisit }))
  },
  /** "Start session" is there as long as the page takes the session for planned. */
  startPlanned(visitId: number) {
    const { visitStatus } = getLiveVisitState()
    if (isPlannedVisitStatus(visitStatus)) press.start(visitId)
  },
  pause: () => transcriptionEngine.pause(),
  /** Into the notes of the session, after what they hold. */
  type(word: string) {
    const { personalNotes, setPersonalNotes } = getLiveVisitState()
    setPersonalNotes(`${personalNotes}${word}\n`, 'app')
  },
  /** True when the session is to go on because of this. */
  resume() {
    const { visitId, visitStatus, saveFailureLocked } = getLiveVisitState()
    if (visitId === null || isPlannedVisitStatus(visitStatus)) return false
    if (saveFailureLocked || screen() === 'connecting') return false
    const wasPaused = screen() === 'paused'
    void resumeOrStartTranscription(visitId, 'in_person')
    return wasPaused
  },
  endAndCallOff() {
    const { visitId, completionInProgress } = getLiveVisitState()
    if (visitId === null || completionInProgress) return
    const end = new AbortController()
    follow(completeVisit({ visitId, updateVisit, signal: end.signal }))
    setTimeout(() => end.abort(), CALLED_OFF_AFTER_MS)
  },
  /** True once the visit is saved. */
  end: (visitId: number) =>
    completeVisit({ visitId, updateVisit }).then(
      () => true,
      () => false,
    ),
}
