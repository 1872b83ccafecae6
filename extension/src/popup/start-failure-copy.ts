import type { BackgroundStartFailure } from '@/services/browser-extension/types'
import type { CopyKey } from '../shared/copy-keys'

/** What the clinician can do about a start that failed. */
export const START_FAILURE_KEY: Record<BackgroundStartFailure, CopyKey> = {
  'app-outdated': 'browserExtension.popup.startFailed.reasons.appOutdated',
  'no-tab-capture': 'browserExtension.popup.startFailed.reasons.appOutdated',
  'mic-not-allowed': 'browserExtension.popup.micHandoff.body',
  'audio-blocked': 'browserExtension.popup.startFailed.reasons.audioBlocked',
  'capture-failed': 'patientAudio.extensionWait.captureFailed',
  'session-busy': 'browserExtension.popup.startFailed.reasons.sessionBusy',
  'session-elsewhere': 'browserExtension.popup.startFailed.reasons.sessionElsewhere',
  'may-not-record': 'widget.sessions.cannotRecord.title',
  'start-failed': 'browserExtension.popup.startFailed.reasons.startFailed',
  'not-recording': 'browserExtension.popup.startFailed.reasons.notRecording',
  'no-answer': 'browserExtension.popup.startFailed.reasons.noAnswer',
}
