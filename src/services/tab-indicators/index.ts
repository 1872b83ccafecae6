export {
  clearTabSignal,
  clearTabSignals,
  raiseTabSignal,
  TAB_SIGNAL,
  TAB_SIGNAL_OF_CATEGORY,
  useTabSignalSet,
  type TabSignal,
} from './tab-signals'
export { useTabIndicators } from './use-tab-indicators'
