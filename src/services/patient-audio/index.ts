export {
  createPatientAudioSource,
  getPatientCapture,
  releasePatientCapture,
  switchToSpeakerMode,
} from './capture-registry'
export { useRequestPatientAudio } from './request-patient-audio'
