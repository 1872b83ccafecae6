import { areDifferentRooms, isSameRoom, mayBeRejoined } from './call-room'
import { SILENCE_ENDS_CALL_MS, type CallTab } from './call-tab'

// Clinicians go from one call to the next, often leave the last one's tab open, and may have one room for all patients.
// Which call are they in now, and is the one that a session records still on?

export interface RecordedCall {
  tab: CallTab
  /** The application was told of the next one. So many calls had begun by then. */
  followedAt?: number
  /** The page that records it is gone, perhaps only to be loaded again. */
  isPageAway?: boolean
}

export interface Calls {
  recorded: RecordedCall | null
  /** The tabs that are in calls. */
  tabs: readonly CallTab[]
  /** The one among them that the clinician looked at last. */
  seenTabId: number | null
}

export type CurrentCall =
  /** The recorded one, or the one to be recorded. */
  | { is: 'on'; tab: CallTab | undefined }
  /** The recorded one goes on in this tab. */
  | { is: 'joined again'; tab: CallTab }
  /** The recorded one is over. */
  | { is: 'over' }
  | { is: 'next'; tab: CallTab }
  /** The clinician looks at another call. Whether the recorded one is over may be known after a while. */
  | { is: 'unclear'; tab: CallTab; clearAfterMs?: number }

export function currentCall({ recorded, tabs, seenTabId }: Calls, now: number): CurrentCall {
  const seen = tabs.find(({ tabId }) => tabId === seenTabId)
  if (!recorded) return { is: 'on', tab: seen }
  const { tab, followedAt, isPageAway } = recorded
  const silentMs = tab.isHeard ? 0 : now - tab.silentSince
  if (isPageAway) return { is: 'on', tab: tab.isInCall && silentMs < SILENCE_ENDS_CALL_MS ? tab : seen }

  const isOn = tab.isInCall && followedAt === undefined
  if (isOn && tab.isHeard) return { is: 'on', tab }
  // The tab of an earlier call may stand open: it counts once somebody is heard there and the clinician is there, too.
  const isLater = ({ began }: CallTab) => began > (followedAt ?? tab.began)
  const isBack = (other: CallTab) => other === seen && other.isHeard && followedAt === undefined
  const news = tabs.filter((other) => other !== tab && (isLater(other) || isBack(other)))
  const again = news.find((other) => isJoinedAgain(recorded, other, other === seen))
  if (again) return { is: 'joined again', tab: again }
  if (followedAt !== undefined) return { is: 'over' }
  if (!isOn) return seen && news.includes(seen) ? { is: 'next', tab: seen } : { is: 'over' }
  if (!seen || seen === tab) return { is: 'on', tab }
  if (!seen.isHeard) return { is: 'unclear', tab: seen }
  return silentMs < SILENCE_ENDS_CALL_MS
    ? { is: 'unclear', tab: seen, clearAfterMs: SILENCE_ENDS_CALL_MS - silentMs }
    : { is: 'next', tab: seen }
}

function isJoinedAgain({ tab, followedAt }: RecordedCall, other: CallTab, isSeen: boolean): boolean {
  const isSame = isSameRoom(tab.room, other.room)
  if (followedAt !== undefined) return mayBeRejoined(tab.room, other.room)
  if (!tab.isInCall) return isSame || (isSeen && mayBeRejoined(tab.room, other.room))
  if (tab.silentSince > -Infinity) return isSame && other.isHeard
  // The page from which a call is joined may open it in a tab of its own: nobody is ever heard in the first.
  const isOpenedFrom = other.openerTabId === tab.tabId && !areDifferentRooms(tab.room, other.room)
  return (other.isHeard || isSeen) && (isSame || isOpenedFrom)
}
