import { toast } from 'sonner'
import { isApiClientError } from '@/config/api'
import { queryClient } from '@/config/query-client'
import { t } from '@/i18n'
import { audioUploadQueue } from '@/services/audio-upload'
import { unlockNotificationSounds } from '@/services/notifications'
import { createPatientAudioSource } from '@/services/patient-audio'
import {
  LIVE_TRANSCRIPTION_STATUS,
  providerError,
  transcriptionEngine,
  type StopOptions,
} from '@/services/transcription'
import { userQueries } from '@/services/users'
import {
  fetchTranscriptContextPrompt,
  fetchTranscriptToken,
  TRANSCRIPTION_PIPELINE,
  VISIT_STATUS,
  VISIT_TYPE,
  type TranscriptionPipeline,
  type VisitType,
} from '@/services/visits'
import { useTranscriptionStatus } from '../live-visit/live-visit-hooks'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { liveDurationSeconds } from '../live-visit/records'
import { createLivePreviewRecorder } from './live-preview-recorder'
import { fetchTranscriptionPipeline } from './transcription-pipeline'

export interface TranscriptionStartOptions {
  transcriptionPipeline?: TranscriptionPipeline
  patientName?: string | null
  /** The visit was being recorded before; what the engine has learnt of it stays. */
  recovering?: boolean
}

/** Asks the engine to start. How that goes is told by its events. */
export function startTranscription(
  visitId: number,
  visitType: VisitType | null,
  { transcriptionPipeline, patientName = null, recovering = false }: TranscriptionStartOptions = {},
) {
  unlockNotificationSounds()
  const isConversation = visitType !== VISIT_TYPE.Dictation
  transcriptionEngine.start({
    getToken: () => fetchToken(visitId),
    getContextPrompt: (spoken) => fetchTranscriptContextPrompt(visitId, spoken),
    diarize: isConversation,
    includeSystemAudio: isConversation,
    patientAudio: createPatientAudioSource(visitId),
    recovering,
    patientName,
    doctorName: queryClient.getQueryData(userQueries.me.queryKey)?.name ?? null,
    ...(transcriptionPipeline === TRANSCRIPTION_PIPELINE.Prerecorded ? recorderOf(visitId) : {}),
  })
}

/** 424 says that the speech service itself cannot serve the visit. */
async function fetchToken(visitId: number) {
  try {
    const { token } = await fetchTranscriptToken(visitId)
    return token
  } catch (error) {
    throw isApiClientError(error) && error.response?.status === 424 ? providerError(error) : error
  }
}

function recorderOf(visitId: number) {
  const live = getLiveVisitState()
  const recordedSeconds = live.visitId === visitId ? liveDurationSeconds(live) : 0
  return createLivePreviewRecorder(audioUploadQueue.record(visitId), recordedSeconds)
}

/**
 * Goes on with a paused, interrupted or reloaded session. True when the recording went on because of this call,
 * false when there was nothing to do but hurry a reconnection.
 */
export async function resumeOrStartTranscription(
  visitId: number,
  visitType: VisitType | null,
  options: Omit<TranscriptionStartOptions, 'recovering'> = {},
): Promise<boolean> {
  if (getLiveVisitState().completionInProgress) return false
  unlockNotificationSounds()
  switch (transcriptionEngine.getStatus()) {
    case LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING:
      transcriptionEngine.resume()
      return false
    case LIVE_TRANSCRIPTION_STATUS.IDLE:
    case LIVE_TRANSCRIPTION_STATUS.ERROR:
      return restartTranscription(visitId, visitType, options)
    default:
      return resumeTranscription()
  }
}

function resumeTranscription() {
  const { visitStatus, resumeVisit } = getLiveVisitState()
  resumeVisit()
  transcriptionEngine.resume()
  return visitStatus === VISIT_STATUS.Paused
}

async function restartTranscription(
  visitId: number,
  visitType: VisitType | null,
  options: TranscriptionStartOptions,
) {
  let transcriptionPipeline: TranscriptionPipeline
  try {
    transcriptionPipeline = options.transcriptionPipeline ?? (await fetchTranscriptionPipeline(visitId))
  } catch {
    toast.error(t('common.requestError'))
    return false
  }
  const { completionInProgress, resumeVisit } = getLiveVisitState()
  if (completionInProgress) return false
  resumeVisit()
  startTranscription(visitId, visitType, { ...options, transcriptionPipeline, recovering: true })
  return true
}

/** The controls of a session, and how its engine is doing. */
export function useLiveTranscription() {
  const status = useTranscriptionStatus()
  return {
    startTranscription,
    resumeOrStartTranscription,
    pauseTranscription: () => transcriptionEngine.pause(),
    stopTranscription: (options?: StopOptions) => transcriptionEngine.stop(options),
    status,
    isConnecting: status === LIVE_TRANSCRIPTION_STATUS.CONNECTING,
    isReconnecting: status === LIVE_TRANSCRIPTION_STATUS.RECONNECTING,
    isAutoReconnecting: status === LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING,
  }
}
