export * from './records'
export * from './forms'
export * from './failures'
export {
  fetchTranscriptContextPrompt,
  fetchTranscriptToken,
  fetchVisit,
  updateVisitOnLeave,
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
export { invalidateVisitAfterChange, refreshVisitLists, storeVisit } from './refresh'
export { useCreateVisit } from './changes/create-visit'
export { registerRecordingEffects } from './changes/recording-effects'
export { useDeleteVisit, useRestoreVisit, useTrashVisit } from './changes/remove-visit'
export * from './changes/transcript-changes'
export { useUpdateVisit } from './changes/update-visit'
export * from './appointments/answer-suggestions'
export * from './recording/ordered-updates'
export { sendOverBadConnection } from './recording/update-with-retry'
export {
  forgetHeardWords,
  forgetMissingWords,
  isGapKnown,
  noteHeardWords,
  noteLateWords,
  noteLostWords,
  keepWordsForUser,
  sendAwaitedWords,
  useHasNewerWords,
  useMissingWordsOf,
} from './recording/missing-words'
export { useDesktopVisitSync } from './desktop-visit-sync'
