export {
  AUTO_SAVE_STATUS,
  displayStatusOfStored,
  effectiveVisitStatus,
  INITIAL_LIVE_VISIT_STATE,
  liveDurationSeconds,
  type AutoSaveStatus,
  type LiveTranscriptLine,
  type LiveVisit,
} from './live-visit/records'
export { getLiveVisitState, useLiveVisitStore } from './live-visit/live-visit-store'
export * from './live-visit/live-visit-hooks'
export { useWatchedVisitsStore } from './live-visit/watched-visits'
