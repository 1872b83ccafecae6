import { forThisUser } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import { isLiveVisitStatus, sendOverBadLine } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { keepEarlierAudio, takeEarlierAudio } from './earlier-audio'
import { unsavedWordsOf } from './kept-words'
import { hasRecordedMore } from './recording-update'
import { saveWords } from './restore-words'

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
  if (!hasRecordedMore(live)) return
  const words = unsavedWordsOf(visitId, live)
  void sendOverBadLine(() => saveWords(words)).catch(() => {})
}
