import { toast } from 'sonner'
import { t } from '@/i18n'
import { unlockNotificationSounds } from '@/services/notifications'
import { LIVE_TRANSCRIPTION_STATUS, transcriptionEngine } from '@/services/transcription'
import {
  isPausedVisitStatus,
  isRunningVisitStatus,
  type TranscriptionPipeline,
  type VisitType,
} from '@/services/visits/records'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { isOpenInLiveVisitStore } from '../live-visit/recording-guards'
import { askOthersToSave } from '../saving/ask-others-to-save'
import { watchSaveRequests } from '../saving/other-windows/ask-other-tabs-to-save'
import { takeOwedAudioFromTab } from '../saving/left-page/owed-audio-in-tab'
import { startTranscription, type TranscriptionStartOptions } from './start-transcription'
import { resolveTranscriptionPipeline } from './transcription-pipeline'

/**
 * Goes on with a paused, interrupted or reloaded session. It may have gone on in another tab: that one stops and saves
 * first, and the first save here reads what it left. True when the recording went on because of this call,
 * false when there was nothing to do but hurry a reconnection.
 */
export async function resumeOrStartTranscription(
  visitId: number,
  visitType: VisitType | null,
  options: Omit<TranscriptionStartOptions, 'recovering' | 'owedAudio'> = {},
): Promise<boolean> {
  unlockNotificationSounds()
  const isWantedElsewhere = watchSaveRequests()
  // Others may take their time to save. Meanwhile the session may have ended, here or there.
  const mayGoOn = () => isOpenInLiveVisitStore(visitId) && !isWantedElsewhere()
  if (!isRunningVisitStatus(getLiveVisitState().visitStatus)) await askOthersToSave(visitId, 'goesOn')
  if (!mayGoOn()) return false
  switch (transcriptionEngine.getStatus()) {
    case LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING:
      transcriptionEngine.resume()
      return false
    case LIVE_TRANSCRIPTION_STATUS.IDLE:
    case LIVE_TRANSCRIPTION_STATUS.ERROR:
      return restartTranscription(visitId, visitType, options, mayGoOn)
    case LIVE_TRANSCRIPTION_STATUS.CONNECTING:
    case LIVE_TRANSCRIPTION_STATUS.RECONNECTING:
    case LIVE_TRANSCRIPTION_STATUS.RUNNING:
    case LIVE_TRANSCRIPTION_STATUS.PAUSED:
      return resumeTranscription()
  }
}

function resumeTranscription() {
  const { visitStatus } = getLiveVisitState()
  transcriptionEngine.resume()
  return isPausedVisitStatus(visitStatus)
}

async function restartTranscription(
  visitId: number,
  visitType: VisitType | null,
  options: TranscriptionStartOptions,
  mayGoOn: () => boolean,
) {
  let transcriptionPipeline: TranscriptionPipeline
  try {
    transcriptionPipeline = options.transcriptionPipeline ?? (await resolveTranscriptionPipeline(visitId))
  } catch {
    toast.error(t('common.requestError'))
    return false
  }
  if (!mayGoOn()) return false
  startTranscription(visitId, visitType, {
    ...options,
    transcriptionPipeline,
    recovering: true,
    owedAudio: takeOwedAudioFromTab(visitId),
  })
  return true
}
