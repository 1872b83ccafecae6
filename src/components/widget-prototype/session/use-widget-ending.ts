import { usePendingFlag } from './use-pending-flag'
import type { WidgetLiveSession } from './use-widget-live-session'

const ENDING_TIMEOUT_MS = 15_000

/** Whether the widget has asked to end the session, which goes on until it is saved. */
export function useWidgetEnding({ status }: WidgetLiveSession) {
  const { isPending, setIsPending } = usePendingFlag(status === 'idle', ENDING_TIMEOUT_MS)
  return { isEnding: isPending, markEnding: () => setIsPending(true) }
}
