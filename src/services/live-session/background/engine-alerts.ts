import { toast } from 'sonner'
import { t } from '@/i18n'
import { MIC_LABEL_STATE, readActiveMicLabel } from '@/services/active-microphone'
import { SESSION_ALERT_TYPE } from '@/services/notifications'
import { NO_AUDIO_CAUSE, type NoAudioCause } from '@/services/transcription/records'
import { showSessionAlert } from './session-alert'

// What the clinician must hear of the engine, on whichever page they are.

const NO_AUDIO_ALERT = {
  [NO_AUDIO_CAUSE.SILENT]: {
    type: SESSION_ALERT_TYPE.sessionNoAudio,
    title: 'visits.noAudioAlert.notificationTitle',
    body: 'visits.noAudioAlert.notificationBody',
  },
  [NO_AUDIO_CAUSE.NO_WORDS]: {
    type: SESSION_ALERT_TYPE.sessionNoWords,
    title: 'visits.noAudioAlert.noWords.notificationTitle',
    body: 'visits.noAudioAlert.noWords.notificationBody',
  },
  [NO_AUDIO_CAUSE.MIC_IN_USE]: {
    type: SESSION_ALERT_TYPE.sessionNoAudio,
    title: 'visits.noAudioAlert.micInUse.notificationTitle',
    body: 'visits.noAudioAlert.micInUse.notificationBody',
  },
} as const

export function showNoAudioAlert(cause: NoAudioCause) {
  const { type, title, body } = NO_AUDIO_ALERT[cause]
  showSessionAlert({ type, title: t(title), body: t(body) })
}

export const showPatientNotHeard = () =>
  showSessionAlert({
    type: SESSION_ALERT_TYPE.sessionPatientNotHeard,
    title: t('visits.noAudioAlert.patient.notificationTitle'),
    body: t('visits.noAudioAlert.patient.notificationBody'),
  })

export const showTranscriptionUnavailable = () =>
  showSessionAlert({
    type: SESSION_ALERT_TYPE.sessionTranscriptionError,
    title: t('visits.transcriptionUnavailable.notificationTitle'),
    body: t('visits.transcriptionUnavailable.notificationBody'),
  })

export async function nameNewMicrophone() {
  const microphone = await readActiveMicLabel()
  const isNamed = microphone.state === MIC_LABEL_STATE.NAMED
  toast.info(isNamed ? t('microphone.swapped', { name: microphone.label }) : t('microphone.swappedUnnamed'))
}
