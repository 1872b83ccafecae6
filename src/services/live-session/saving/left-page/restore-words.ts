import { audioUploadQueue } from '@/services/audio-upload'
import { saveOutcomeOf, type SaveOutcome } from '@/services/autosave'
import { joinStored } from '@/services/autosave/records'
import { personalNotesToText, withFormatOf } from '@/services/notes'
import { keepRefusedWords } from '@/services/unfinished-work'
import {
  fetchVisit,
  isLiveVisitStatus,
  isPrerecordedVisit,
  storeVisit,
  visitMutations,
  type VisitDetail,
} from '@/services/visits'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { isSameLine } from '../../live-visit/merge-transcripts'
import type { KeptWords } from '../../live-visit/other-window-steps'
import { joinRecordings, storedRecording, toVisitUpdate } from '../../live-visit/recording'
import { liveDurationSeconds, type LiveTranscriptLine } from '../../live-visit/records'
import { inSavingTurn } from '../add-to-stored'
import { forgetKeptWords, readKeptWords } from './kept-words'

// What a reload interrupted goes back to the page that opens the visit again, else straight to the backend.

/** Gives whether there were any. */
export function restoreKeptWords() {
  const live = getLiveVisitState()
  if (live.visitId === null) return false
  const kept = readKeptWords()
  if (kept?.visitId !== live.visitId || !isLiveVisitStatus(live.visitStatus)) return false
  forgetKeptWords(kept)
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
  if (outcome !== 'unreachable') forgetKeptWords(kept)
  return outcome
}

/** Adds them to what the backend holds by now. A visit that was ended elsewhere takes only notes. */
export const saveWords = (words: KeptWords, signal?: AbortSignal) =>
  inSavingTurn(words.visitId, () => addToBackend(words, signal))

async function addToBackend(words: KeptWords, signal?: AbortSignal) {
  const id = words.visitId
  const visit = await fetchVisit(id, { signal })
  const { joined } = joinRecordings(storedRecording(visit), words)
  const personalNotes = unsavedNotes(words, visit)
  if (isLiveVisitStatus(visit.status)) {
    storeVisit(await visitMutations.update({ id, ...toVisitUpdate(joined), personalNotes, signal }))
    return
  }
  if (personalNotes !== undefined) storeVisit(await visitMutations.update({ id, personalNotes, signal }))
  // No word is lost where the backend writes the transcript itself, or a speaker was corrected too late.
  if (isPrerecordedVisit(visit) || joined.transcript.length === visit.transcription.length) return
  const isMissing = (line: LiveTranscriptLine) => !visit.transcription.some((each) => isSameLine(each, line))
  keepRefusedWords(
    words.transcript.filter(isMissing).map(({ text }) => text),
    'ended',
  )
  throw new Error('The visit was ended without these words')
}

/** Undefined when the visit has them. */
function unsavedNotes({ notes }: KeptWords, visit: VisitDetail) {
  const stored = visit.personalNotes ?? ''
  const text = personalNotesToText(stored)
  const read = notes && { stored: text, known: notes.knownNotes, at: Date.now() }
  const joined = read ? joinStored(notes.personalNotes, read).text : text
  return joined === text ? undefined : withFormatOf(stored, joined)
}
