import { audioUploadQueue } from '@/services/audio-upload'
import { beforeSignOut, onSignedOut } from '@/services/auth'
import { transcriptionEngine } from '@/services/transcription'
import { isLiveVisitStatus, visitMutations } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasUnsavedNotes, hasUnsavedTranscript } from '../live-visit/records'
import { useWatchedVisitsStore } from '../live-visit/watched-visits'
import { forgetEarlierAudio } from '../saving/earlier-audio'
import { lastUpdateOf } from '../saving/recording-update'

/** What was said so far goes out first, in case the last words and the audio take longer than a sign-out waits. */
async function saveLiveVisit() {
  await saveWhatIsNew()
  await transcriptionEngine.stop()
  const { visitId } = getLiveVisitState()
  if (visitId !== null && audioUploadQueue.isRecording(visitId)) audioUploadQueue.endRecording(visitId)
  await Promise.all([saveWhatIsNew(), audioUploadQueue.pump()])
}

async function saveWhatIsNew() {
  const live = getLiveVisitState()
  const { visitId, visitStatus, personalNotes } = live
  if (visitId === null || !isLiveVisitStatus(visitStatus)) return
  if (!hasUnsavedTranscript(live) && !hasUnsavedNotes(live)) return
  const update = lastUpdateOf(visitId, live)
  await visitMutations.update(update)
  live.markRecordingSaved(live.transcript, update.duration)
  live.markRecordingInterruptionsSaved(live.recordingInterruptions)
  live.markPersonalNotesSaved(personalNotes)
}

beforeSignOut(saveLiveVisit)

onSignedOut(() => {
  void transcriptionEngine.stop({ dropBacklog: true })
  audioUploadQueue.discardAll()
  forgetEarlierAudio()
  getLiveVisitState().resetVisit()
  useWatchedVisitsStore.setState({ visitIds: [] })
})
