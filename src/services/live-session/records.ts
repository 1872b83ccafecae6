export {
  AUTO_SAVE_STATUS,
  displayStatusOfStored,
  effectiveVisitStatus,
  isListening,
  liveDurationSeconds,
  type LiveTranscriptLine,
  type RecordedElsewhere,
} from './live-visit/records'
