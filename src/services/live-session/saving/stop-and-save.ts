import { audioUploadQueue } from '@/services/audio-upload'
import { transcriptionEngine } from '@/services/transcription'
import { isLiveVisitStatus, visitMutations } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasUnsavedNotes, hasUnsavedTranscript } from '../live-visit/records'
import { lastUpdateOf } from './recording-update'

/**
 * Stops the recording and saves all of it, before a sign-out or because another tab takes over. What was said so far
 * goes out first, in case the last words and the audio take longer than anybody waits.
 */
export async function stopAndSaveLiveVisit() {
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
