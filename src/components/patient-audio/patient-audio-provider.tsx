import { useEffect, type ReactNode } from 'react'
import { useHasLiveVisit } from '@/services/live-session'
import {
  askForPatientAudio,
  dismissPatientAudioEnded,
  onPatientAudioEnded,
  PatientAudioContext,
  tellPatientAudioEnded,
  useHasPatientCapture,
} from '@/services/patient-audio'
import { PatientAudioDialogs } from './patient-audio-dialogs'
import { useHeadsetWarning } from './use-headset-warning'
import { useNewExtension } from './use-new-extension'

/** Around everything that can start or resume a session. */
export function PatientAudioProvider({ children }: { children: ReactNode }) {
  useHeadsetWarning()
  useNewExtension()
  useEffect(() => onPatientAudioEnded(tellPatientAudioEnded), [])
  // The notice must not stand over the next patient's call, nor over one that is heard again.
  const isInSession = useHasLiveVisit()
  const isPatientMissing = !useHasPatientCapture() && isInSession
  useEffect(() => (isPatientMissing ? dismissPatientAudioEnded : undefined), [isPatientMissing])
  return (
    <PatientAudioContext value={askForPatientAudio}>
      {children}
      <PatientAudioDialogs />
    </PatientAudioContext>
  )
}
