import { createContext, use } from 'react'
import type { TextKey } from '@/i18n'
import { isCallVisit, type Visit } from '@/services/visits/records'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { PATIENT_AUDIO_RESULT, type PatientAudioResult } from '../records'

interface RequestOptions {
  /** Nobody is at the screen: only what was captured before counts. */
  unattended?: boolean
  /** Around the wait for the clinician's answer. */
  onAwaitingClinician?: (question: TextKey) => void
  onClinicianAnswered?: () => void
}

type RequestPatientAudio = (
  visitId: number,
  options: Pick<RequestOptions, 'unattended'>,
) => Promise<PatientAudioResult>

/** Only the signed-in frame can ask; without one nothing starts. */
export const PatientAudioContext = createContext<RequestPatientAudio>(() =>
  Promise.resolve(PATIENT_AUDIO_RESULT.CANCELLED),
)

/** Settles how the patient is heard before a session starts. False when the clinician would rather not start. */
export function useRequestPatientAudio() {
  const requestPatientAudio = use(PatientAudioContext)
  return async (
    { id, visitType }: Pick<Visit, 'id' | 'visitType'>,
    { unattended, onAwaitingClinician, onClinicianAnswered }: RequestOptions = {},
  ): Promise<boolean> => {
    // The desktop application hears whatever the computer plays.
    if (IS_DESKTOP_APP || !isCallVisit({ visitType })) return true
    onAwaitingClinician?.('patientAudio.question')
    const result = await requestPatientAudio(id, { unattended })
    onClinicianAnswered?.()
    return result !== PATIENT_AUDIO_RESULT.CANCELLED
  }
}
