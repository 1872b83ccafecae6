export {
  AUTO_SAVE_STATUS,
  displayStatusOfStored,
  effectiveVisitStatus,
  isListening,
  liveDurationSeconds,
  type LiveTranscriptLine,
} from './live-visit/records'
