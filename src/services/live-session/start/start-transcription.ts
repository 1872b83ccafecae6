import { statusOf } from '@/config/backend/api'
import { queryClient } from '@/config/queries/query-client'
import { audioUploadQueue } from '@/services/audio-upload'
import { unlockNotificationSounds } from '@/services/notifications'
import { createPatientAudioSource } from '@/services/patient-audio'
import { providerError, transcriptionEngine, type StartOptions } from '@/services/transcription'
import { userQueries } from '@/services/users'
import {
  fetchTranscriptContextPrompt,
  fetchTranscriptToken,
  isDictationVisit,
  TRANSCRIPTION_PIPELINE,
  type TranscriptionPipeline,
  type VisitType,
} from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { liveDurationSeconds } from '../live-visit/records'
import { isNamed } from '../live-visit/speaker-numbers'
import { takeKnownVoice } from '../saving/left-page/owed-audio-in-tab'
import { createLivePreviewRecorder } from './live-preview-recorder'

/** `recovering`: the visit was being recorded before. */
export interface TranscriptionStartOptions extends Pick<
  StartOptions,
  'recovering' | 'owedAudio' | 'withoutMicrophone' | 'patientName'
> {
  transcriptionPipeline?: TranscriptionPipeline
}

/** Asks the engine to start, unless it records already. How that goes is told by its events. */
export function startTranscription(
  visitId: number,
  visitType: VisitType | null,
  { transcriptionPipeline, ...options }: TranscriptionStartOptions = {},
) {
  unlockNotificationSounds()
  if (!transcriptionEngine.canStart()) return
  const isConversation = !isDictationVisit({ visitType })
  transcriptionEngine.start({
    ...options,
    sessionId: visitId,
    earlierVoice: earlierVoiceOf(visitId),
    getToken: () => fetchToken(visitId),
    getContextPrompt: (spoken) => fetchTranscriptContextPrompt(visitId, spoken),
    diarize: isConversation,
    includeSystemAudio: isConversation,
    patientAudio: createPatientAudioSource(visitId),
    doctorName: queryClient.getQueryData(userQueries.me.queryKey)?.name ?? null,
    ...(transcriptionPipeline === TRANSCRIPTION_PIPELINE.Prerecorded ? recorderOf(visitId) : {}),
  })
}

/** Whoever spoke before keeps their name, unless another device has numbered the speakers anew. */
function earlierVoiceOf(visitId: number) {
  const { transcript } = getLiveVisitState()
  const voice = takeKnownVoice(visitId)
  if (!transcript.some(isNamed)) return undefined
  const hasName = transcript.some(({ text, speaker }) => text === voice?.text && speaker === voice.speaker)
  return voice && hasName ? voice : 'forgotten'
}

/** 424 says that the speech service itself cannot serve the visit. */
async function fetchToken(visitId: number) {
  try {
    const { token } = await fetchTranscriptToken(visitId)
    return token
  } catch (error) {
    throw statusOf(error) === 424 ? providerError(error) : error
  }
}

function recorderOf(visitId: number) {
  const live = getLiveVisitState()
  const recordedSeconds = live.visitId === visitId ? liveDurationSeconds(live) : 0
  return createLivePreviewRecorder(audioUploadQueue.record(visitId), recordedSeconds)
}
