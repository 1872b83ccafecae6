export * from './records'
export * from './forms'
export * from './failures'
export {
  createVisitRequest,
  fetchTranscriptContextPrompt,
  fetchTranscriptToken,
  fetchVisit,
  findNewVisit,
  updateVisitOnLeave,
  updateVisitRequest,
  visitMutations,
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
  cancelVisitListQueries,
  invalidatePatientDataForVisit,
  invalidateVisitAfterChange,
  refreshVisitLists,
  storeVisit,
} from './refresh'
export { removeFromWeeks, showInWeeks } from './cached-weeks'
export * from './change-visit'
export * from './appointments/answer-suggestions'
export * from './recording/ordered-updates'
export { sendOverBadLine } from './recording/update-with-retry'
export {
  forgetMissingWords,
  keepWordsForUser,
  sendAwaitedWords,
  useHasMissingWords,
} from './recording/missing-words'
export * from './recording/prior-visit-state'
export * from './recording/recording-reports'
export { useDesktopVisitSync } from './desktop-visit-sync'
