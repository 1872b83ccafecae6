import { audioUploadQueue } from '@/services/audio-upload'
import { saveOutcomeOf, type SaveOutcome } from '@/services/autosave'
import {
  buildTranscriptPayload,
  fetchVisit,
  isLiveVisitStatus,
  isPrerecordedVisit,
  storeVisit,
  visitMutations,
} from '@/services/visits'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { mergeTranscripts } from '../../live-visit/merge-transcripts'
import type { KeptWords } from '../../live-visit/other-window-steps'
import { liveDurationSeconds, newestNotes } from '../../live-visit/records'
import { linesFor } from '../../live-visit/speaker-numbers'
import { inSavingTurn } from '../add-to-stored'
import { forgetKeptWords, readKeptWords } from './kept-words'

// What a reload interrupted goes back to the page that opens the visit again, else straight to the backend.

/** Gives whether there were any. */
export function restoreKeptWords() {
  const live = getLiveVisitState()
  if (live.visitId === null) return false
  const kept = readKeptWords()
  if (kept?.visitId !== live.visitId) return false
  forgetKeptWords()
  live.restoreKeptWords(kept)
  return true
}

/** Clock and audio of a session are never quite as long. */
const USUAL_DIFFERENCE_S = 5

/** A page that crashed has kept nothing but the audio. The session must not look as if that were lost. */
export function restoreRecordedTime() {
  const live = getLiveVisitState()
  const { visitId } = live
  if (visitId === null) return
  const duration = audioUploadQueue.leftSeconds(visitId)
  if (duration <= liveDurationSeconds(live) + USUAL_DIFFERENCE_S) return
  live.restoreKeptWords({ visitId, transcript: [], duration, recordingInterruptions: [] })
}

export async function sendKeptWords(signal: AbortSignal): Promise<SaveOutcome> {
  const kept = readKeptWords()
  if (!kept) return 'saved'
  const outcome = await saveOutcomeOf(saveWords(kept, signal))
  if (outcome !== 'unreachable') forgetKeptWords()
  return outcome
}

/** Adds them to what the backend holds by now. A visit that was ended elsewhere takes no more. */
export const saveWords = (words: KeptWords, signal?: AbortSignal) =>
  inSavingTurn(words.visitId, () => addToBackend(words, signal))

async function addToBackend(words: KeptWords, signal?: AbortSignal) {
  const { visitId, duration, notes } = words
  const visit = await fetchVisit(visitId, { signal })
  const stored = {
    transcript: visit.transcription,
    recordingInterruptions: visit.recordingInterruptions ?? [],
  }
  const merged = mergeTranscripts(stored.transcript, linesFor(stored, words))
  if (!isLiveVisitStatus(visit.status)) {
    // No word is lost where the backend writes the transcript itself, or a speaker was corrected too late.
    if (isPrerecordedVisit(visit) || merged.transcript.length === visit.transcription.length) return
    throw new Error('The visit was ended without these words')
  }
  const storedNotes = visit.personalNotes ?? ''
  const personalNotes = notes && newestNotes(notes, storedNotes)
  const update = {
    id: visitId,
    transcription: buildTranscriptPayload(merged.transcript),
    duration: Math.max(visit.duration, duration),
    personalNotes: personalNotes === storedNotes ? undefined : personalNotes,
    signal,
  }
  storeVisit(await visitMutations.update(update))
}
