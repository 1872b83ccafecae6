import { VISIT_TYPE, type Visit } from '@/services/visits/records'
import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { switchToSpeakerMode } from './capture-registry'

/** Settles how the patient is heard before a session starts. False when the clinician would rather not start. */
export const useRequestPatientAudio =
  () =>
  ({ id, visitType }: Pick<Visit, 'id' | 'visitType'>): Promise<boolean> => {
    if (!IS_DESKTOP_APP && visitType === VISIT_TYPE.Telehealth) switchToSpeakerMode(id)
    return Promise.resolve(true)
  }
