import type { ActiveCall } from '../../shared/messages'
import type { CallSession } from './active-call'

/**
 * Which call is the clinician in now? The one that is recorded, for as long as it is heard; else the one whose tab they
 * saw last. A call that is over often keeps its tab, and even its address.
 */
export function currentCall(
  { activeCall, callRooms, seenCallTabId }: Pick<CallSession, 'activeCall' | 'callRooms' | 'seenCallTabId'>,
  isRecordedAndHeard: boolean,
): ActiveCall | null {
  const seen = seenCallTabId === null ? undefined : callRooms[seenCallTabId]
  if (isRecordedAndHeard || seenCallTabId === null || !seen) return activeCall
  return { platform: seen, tabId: seenCallTabId }
}
