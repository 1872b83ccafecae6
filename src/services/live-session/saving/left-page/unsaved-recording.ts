import { audioUploadQueue, lateSpeech } from '@/services/audio-upload'
import { transcriptionEngine, type UntranscribedChunk } from '@/services/transcription'
import {
  isLiveVisitStatus,
  keepWordsForUser,
  noteHeardWords,
  noteLostWords,
  sendAwaitedWords,
} from '@/services/visits'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { keepEarlierAudio, takeEarlierAudio } from './earlier-audio'
import { keepWords, readKeptWords, unsavedWordsOf } from './kept-words'
import { hasRecordedMore, withLastWords } from '../recording-update'
import { saveWords } from './restore-words'

/**
 * Keeps what a recording had not saved when its session ended. As soon as its user is back, the lines go out, and the
 * audio without words waits for the recording to go on or to end.
 */
export function keepUnsavedRecording() {
  keepWhatReloadInterrupted()
  const live = withLastWords(getLiveVisitState())
  const { visitId } = live
  if (visitId === null || !isLiveVisitStatus(live.visitStatus)) return
  keepAudio(visitId, [...takeEarlierAudio(visitId), ...transcriptionEngine.untranscribedAudio()])
  if (!hasRecordedMore(live)) return
  const words = unsavedWordsOf(visitId, live)
  void sendAwaitedWords(visitId, () => saveWords(words))
}

/**
 * Ended elsewhere, it takes nothing more. Words that only this page knows can still be read, also when its last save has
 * crossed the end.
 */
export function checkWordsOfEndedVisit(visitId: number) {
  const live = withLastWords(getLiveVisitState())
  if (live.visitId !== visitId || audioUploadQueue.isRecording(visitId)) return
  const words = { ...unsavedWordsOf(visitId, live), transcript: live.transcript, notes: undefined }
  void sendAwaitedWords(visitId, () => saveWords(words))
}

/** The session has ended without these words, and its record says so. They are still to be had, should it go on one day. */
export function keepSpeechForLater(visitId: number, speech: UntranscribedChunk[]) {
  if (speech.length === 0) return
  lateSpeech.keep(visitId, speech)
  if (lateSpeech.leaveForLater()) noteHeardWords(visitId)
  else noteLostWords(visitId)
}

/** The same for what an earlier page has left of a session that was not opened again before its end. */
export async function keepLeftSpeechForLater(visitId: number) {
  keepSpeechForLater(visitId, takeEarlierAudio(visitId))
  if ((await lateSpeech.findLeft(visitId)).length > 0) noteHeardWords(visitId)
}

/** A reload may find that the session has expired, before its page could take in what the tab had kept. */
function keepWhatReloadInterrupted() {
  const words = readKeptWords()
  if (!words) return
  keepAudio(words.visitId, takeEarlierAudio(words.visitId))
  void keepWordsForUser([words.visitId], () => keepWords(words))
}

function keepAudio(visitId: number, audio: UntranscribedChunk[]) {
  if (audio.length === 0) return
  void keepWordsForUser([visitId], () => keepEarlierAudio(visitId, { untranscribedAudio: () => audio }))
}
