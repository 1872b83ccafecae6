import { getLiveVisitState } from '../live-visit/live-visit-store'
import { takeEarlierAudio } from '../saving/left-page/earlier-audio'
import { startTranscription } from './start-transcription'

/**
 * What a reload interrupted gets its words at once, without the microphone: the session may go on or end on another
 * device, which knows nothing of it.
 */
export function transcribeEarlierAudio(visitId: number) {
  const earlierAudio = takeEarlierAudio(visitId)
  if (earlierAudio.length === 0) return
  const { patientName, visitConfig } = getLiveVisitState()
  startTranscription(visitId, visitConfig.visitType, {
    patientName,
    earlierAudio,
    recovering: true,
    withoutMicrophone: true,
  })
}
