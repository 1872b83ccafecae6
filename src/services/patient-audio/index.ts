export {
  createPatientAudioSource,
  getPatientCapture,
  hadPatientCapture,
  releasePatientCapture,
} from './capture-registry'
export { useRequestPatientAudio } from './request-patient-audio'
