import { forThisUser } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import {
  buildTranscriptPayload,
  fetchVisit,
  invalidateVisitAfterChange,
  isLiveVisitStatus,
  sendOverBadLine,
  visitMutations,
  type TranscriptLine,
} from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasUnsavedTranscript } from '../live-visit/records'
import { keepEarlierAudio, takeEarlierAudio } from './earlier-audio'
import { recordingUpdateOf } from './recording-update'

/**
 * Keeps what a recording had not saved when its session ended. As soon as its user is back, the lines go out, and the
 * audio without words waits for the recording to go on or to end.
 */
export function keepUnsavedRecording() {
  const live = getLiveVisitState()
  const { visitId } = live
  if (visitId === null || !isLiveVisitStatus(live.visitStatus)) return
  const audio = [...takeEarlierAudio(visitId), ...transcriptionEngine.untranscribedAudio()]
  if (audio.length > 0) {
    const userIsBack = forThisUser()()
    void userIsBack.then(() => keepEarlierAudio(visitId, { untranscribedAudio: () => audio }))
  }
  if (!hasUnsavedTranscript(live)) return
  const { transcription, duration } = recordingUpdateOf(visitId, live)
  const savedLines = live.saved.transcript.length
  const sending = sendOverBadLine(async () => {
    const stored = await fetchVisit(visitId)
    await visitMutations.update({
      id: visitId,
      transcription: withUnsavedLines(stored.transcription, transcription, savedLines),
      duration: Math.max(duration, stored.duration),
    })
  })
  // Refused: the visit was ended elsewhere, or is gone.
  void sending.then(
    () => invalidateVisitAfterChange(visitId),
    () => {},
  )
}

type Line = Pick<TranscriptLine, 'speaker' | 'text' | 'timestamp'>

/** Lines that another page has saved since then stay; those that only this one knows follow them. */
export function withUnsavedLines(stored: readonly Line[], said: readonly Line[], savedLines: number) {
  // The last one may have been saved while it was being spoken.
  const isUntouched =
    stored.length <= said.length && stored.slice(0, -1).every(({ text }, index) => text === said[index]?.text)
  return buildTranscriptPayload(isUntouched ? said : [...stored, ...said.slice(savedLines)], null, 0)
}
