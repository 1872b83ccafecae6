import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import {
  isMicError,
  isMicPermissionDenied,
  transcriptionEngine,
  type EngineFailure,
  type TranscriptionEngine,
} from '@/services/transcription'
import { NO_AUDIO_CAUSE } from '@/services/transcription/records'
import { INTERRUPTION_REASON, isCallVisit } from '@/services/visits/records'
import { SOURCE } from '@desktop/analytics-source'
import { isSilenceTold } from '../calls/after-call'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { stopAndSaveLiveVisit } from '../saving/stop-and-save'
import { trackRecordingInterrupted } from '../visit-changes/recording-reports'
import {
  nameNewMicrophone,
  showNoAudioAlert,
  showPatientNotHeard,
  showTranscriptionUnavailable,
} from './engine-alerts'
import { interruptRecording } from './engine-interruption'

/** Writes what the engine tells into the visit being recorded. Gives the function that ends it. */
export function followEngine(engine: Pick<TranscriptionEngine, 'on'>) {
  const live = getLiveVisitState()
  const unsubscribe = [
    engine.on('turn', live.applyTurn),
    engine.on('speakerRevised', live.reviseSpeaker),
    engine.on('audioHeard', live.hearAudio),
    engine.on('slept', pauseAfterSleep),
    engine.on('quietAudio', live.addQuietSeconds),
    engine.on('livePreview', (isLive) => live.setLivePreviewEnded(!isLive)),
    engine.on('statusChange', live.setTranscriptionStatus),
    engine.on('error', microphoneRefused),
    engine.on('interrupted', interruptRecording),
    engine.on('reconnected', live.countReconnect),
    engine.on('transcriptionUnavailable', () => {
      live.lockOnTranscriptionUnavailable()
      showTranscriptionUnavailable()
    }),
    engine.on('systemAudioUnavailable', patientNotHeard),
    engine.on('noAudio', ({ cause }) => {
      if (cause !== NO_AUDIO_CAUSE.SILENT || !isSilenceTold()) showNoAudioAlert(cause)
    }),
    engine.on('micSwapped', () => void nameNewMicrophone()),
  ]
  return () => unsubscribe.forEach((end) => end())
}

/** The network has slept, too, and interrupted the session. Nobody must wait for the recording to come back with it. */
function pauseAfterSleep() {
  void stopAndSaveLiveVisit()
  getLiveVisitState().markPausedOnPurpose()
}

/** Everything else that goes wrong comes as an interruption of its own. */
function microphoneRefused(failure: EngineFailure) {
  if (!isMicError(failure)) return
  interruptRecording({
    reason: INTERRUPTION_REASON.MIC_LOST,
    micAccessDenied: isMicPermissionDenied(failure),
  })
}

function patientNotHeard() {
  reportSystemAudioUnavailable()
  // Any other session has nobody to hear but who is in the room.
  if (isCallVisit(getLiveVisitState().visitConfig)) showPatientNotHeard()
}

const reportSystemAudioUnavailable = () =>
  trackRecordingInterrupted(INTERRUPTION_REASON.SYSTEM_AUDIO_UNAVAILABLE, SOURCE.APP)

export function useTranscriptionEngineEvents() {
  useEffect(() => followEngine(transcriptionEngine), [])
  useEffect(() => desktopBridge()?.onSystemAudioError(reportSystemAudioUnavailable), [])
}
