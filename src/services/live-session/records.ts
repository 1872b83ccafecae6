export {
  AUTO_SAVE_STATUS,
  displayStatusOfStored,
  effectiveVisitStatus,
  liveDurationSeconds,
  type LiveTranscriptLine,
} from './live-visit/records'
