export { createPatientAudioSource, getPatientCapture, releasePatientCapture } from './capture-registry'
export { useRequestPatientAudio } from './request-patient-audio'
