export * from './records'
export * from './visit-detail'
export * from './visit-notes'
export * from './requests'
export * from './forms'
export * from './transcript/speakers'
export * from './transcript/transcript'
export * from './recording/interruptions'
export * from './recording/session-length'
export * from './recording/audio-parts'
export * from './recording/transcription-progress'
export * from './appointments/appointments'
export * from './appointments/suggestions'
export * from './failures'
export {
  createVisitRequest,
  fetchTranscriptContextPrompt,
  fetchTranscriptToken,
  fetchVisit,
  updateVisitOnLeave,
  updateVisitRequest,
  visitMutations,
  type VisitList,
} from './api'
export {
  AUDIO_UPLOAD_QUEUE_CONFIG,
  classifyAudioUploadError,
  completeVisitAudio,
  finishAudioPart,
  openAudioFileUpload,
  openAudioPart,
} from './recording/audio-api'
export { visitKeys, visitQueries } from './queries'
export * from './use-visits'
export {
  applyVisitLinkChange,
  cancelVisitListQueries,
  invalidatePatientDataForVisit,
  invalidateVisitAfterChange,
  invalidateVisitLists,
  refreshVisitLists,
  storeVisit,
} from './refresh'
export * from './change-visit'
export * from './appointments/answer-suggestions'
export * from './recording/ordered-updates'
export { sendOverBadLine } from './recording/update-with-retry'
export * from './recording/prior-visit-state'
export * from './recording/recording-reports'
export { useDesktopVisitSync } from './desktop-visit-sync'
