export {
  AUTO_SAVE_STATUS,
  effectiveVisitStatus,
  liveDurationSeconds,
  type LiveTranscriptLine,
} from './live-visit/records'
