import { audioUploadQueue } from '@/services/audio-upload'
import { saveAllTyped } from '@/services/autosave'
import { transcriptionEngine } from '@/services/transcription'
import { getLiveVisitState } from '../live-visit/live-visit-store'

/**
 * Stops the recording and saves all of it, before a sign-out or because another tab takes over. What was said so far
 * goes out at once, in case the last words and the audio take longer than anybody waits.
 */
export async function stopAndSaveLiveVisit() {
  await Promise.all([saveAllTyped(), transcriptionEngine.stop()])
  const { visitId } = getLiveVisitState()
  if (visitId !== null && audioUploadQueue.isRecording(visitId)) audioUploadQueue.endRecording(visitId)
  await Promise.all([saveAllTyped(), audioUploadQueue.pump()])
}
