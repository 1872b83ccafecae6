import { useEffect } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import {
  isMicError,
  isMicPermissionDenied,
  LIVE_TRANSCRIPTION_STATUS,
  transcriptionEngine,
  type EngineFailure,
  type LiveTranscriptionStatus,
  type TranscriptionEngine,
} from '@/services/transcription'
import { INTERRUPTION_REASON } from '@/services/visits'
import { SOURCE } from '../../../../desktop/shared/analytics-source'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { pauseStoppedRecording } from '../live-visit/stopped-recording'
import { trackRecordingInterrupted } from '../visit-changes/recording-reports'
import { nameNewMicrophone, showNoAudioAlert, showTranscriptionUnavailable } from './engine-alerts'
import { interruptRecording } from './engine-interruption'

/** Writes what the engine tells into the visit being recorded. Gives the function that ends it. */
export function followEngine(engine: Pick<TranscriptionEngine, 'on' | 'getStatus'>) {
  const live = getLiveVisitState()
  const unsubscribe = [
    engine.on('turn', live.applyTurn),
    engine.on('quietAudio', live.addQuietSeconds),
    engine.on('livePreview', (isLive) => live.setLivePreviewEnded(!isLive)),
    engine.on('statusChange', (status) => {
      followStatus(status)
      pauseStoppedRecording(engine)
    }),
    engine.on('error', microphoneRefused),
    engine.on('interrupted', interruptRecording),
    engine.on('reconnected', () => reconnected(engine)),
    engine.on('transcriptionUnavailable', () => {
      live.lockOnTranscriptionUnavailable()
      showTranscriptionUnavailable()
    }),
    engine.on('systemAudioUnavailable', reportSystemAudioUnavailable),
    engine.on('noAudio', ({ cause }) => showNoAudioAlert(cause)),
    engine.on('micSwapped', () => void nameNewMicrophone()),
  ]
  return () => unsubscribe.forEach((end) => end())
}

/** Time in which no connection stands is not recorded time. */
function followStatus(status: LiveTranscriptionStatus) {
  const { setTranscriptionStatus, freezeRecordingClock, resumeRecordingClock } = getLiveVisitState()
  setTranscriptionStatus(status)
  if (status === LIVE_TRANSCRIPTION_STATUS.RUNNING) resumeRecordingClock()
  const isReconnecting =
    status === LIVE_TRANSCRIPTION_STATUS.RECONNECTING ||
    status === LIVE_TRANSCRIPTION_STATUS.AUTO_RECONNECTING
  if (isReconnecting) freezeRecordingClock()
}

/** Everything else that goes wrong comes as an interruption of its own. */
function microphoneRefused(failure: EngineFailure) {
  if (!isMicError(failure)) return
  interruptRecording({
    reason: INTERRUPTION_REASON.MIC_LOST,
    micAccessDenied: isMicPermissionDenied(failure),
  })
}

/** The fault is over, but a pause that was asked for meanwhile holds. */
function reconnected(engine: Pick<TranscriptionEngine, 'getStatus'>) {
  const { countReconnect, sessionInterrupted, resumeVisit, pauseVisit } = getLiveVisitState()
  countReconnect()
  if (!sessionInterrupted) return
  resumeVisit()
  if (engine.getStatus() === LIVE_TRANSCRIPTION_STATUS.PAUSED) pauseVisit()
}

const reportSystemAudioUnavailable = () =>
  trackRecordingInterrupted(INTERRUPTION_REASON.SYSTEM_AUDIO_UNAVAILABLE, SOURCE.APP)

export function useTranscriptionEngineEvents() {
  useEffect(() => followEngine(transcriptionEngine), [])
  useEffect(() => desktopBridge()?.onSystemAudioError(reportSystemAudioUnavailable), [])
}
