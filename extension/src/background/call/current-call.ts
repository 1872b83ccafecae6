import { areDifferentRooms, isSameRoom, mayBeRejoined } from './call-room'
import { mayBeNextPatients, SILENCE_MS, silenceOf, VOICE_MS, type CallTab } from './call-tab'

// Clinicians go from one call to the next, often leave the last one's tab open, and may have one room for all patients.
// Which call are they in now, and is the one that a session records still on? Where only silence says that they have
// left it, its session waits: it goes on as soon as somebody is heard there again, or the clinician is back.

export interface RecordedCall {
  tab: CallTab
  /** The application was told of the next one. So many calls had begun by then. */
  followedAt?: number | undefined
  /** The page that records it is gone, perhaps only to be loaded again. */
  isPageAway?: boolean
}

export interface Calls {
  recorded: RecordedCall | null
  /**
   * The session has begun in the last patient's call, perhaps before its own was opened. Until somebody is heard, it goes
   * with the clinician.
   */
  guessed: CallTab | null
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
  /** The clinician is in another one now. */
  | { is: 'next'; tab: CallTab }
  /** They still are, or look at none. The recorded one makes a sound: whether that is a voice is known after a while. */
  | { is: 'left'; tab: CallTab | undefined; clearAfterMs?: number }
  /** The clinician looks at another call. Whether they are in it may be known after a while. */
  | { is: 'unclear'; tab: CallTab; clearAfterMs?: number }

export function currentCall({ recorded, guessed, tabs, seenTabId }: Calls, now: number): CurrentCall {
  const seen = tabs.find(({ tabId }) => tabId === seenTabId)
  if (!recorded) return { is: 'on', tab: seen }
  const { tab, followedAt, isPageAway } = recorded
  const silentMs = silenceOf(tab, now)
  if (isPageAway) return { is: 'on', tab: tab.isInCall && silentMs < SILENCE_MS ? tab : seen }
  if (guessed) {
    if (seen && seen !== tab && (seen === guessed || mayBeNextPatients(seen)))
      return { is: 'joined again', tab: seen }
    if (!tab.isInCall) return { is: 'on', tab: undefined }
  }
  if (!tab.isInCall) return afterCall(recorded, tabs, seen)

  // A chime brings no clinician back from the next patient.
  const unclearMs = followedAt !== undefined && tab.isHeard ? VOICE_MS - (now - tab.heardSince) : 0
  if (seen === tab || (tab.isHeard && unclearMs <= 0)) return { is: 'on', tab }
  const again = tabs.find((other) => other !== tab && goesOnIn(recorded, other, other === seen))
  if (again) return { is: 'joined again', tab: again }
  if (followedAt !== undefined) return { is: 'left', tab: seen, clearAfterMs: unclearMs }
  if (!seen) return { is: 'on', tab }
  // Once the next patient has spoken, the clinician may do so for minutes.
  const hasSpokenSince = seen.voice === 'here' && seen.silentSince > tab.silentSince
  if (!seen.isHeard && !hasSpokenSince) return { is: 'unclear', tab: seen }
  return silentMs < SILENCE_MS
    ? { is: 'unclear', tab: seen, clearAfterMs: SILENCE_MS - silentMs }
    : { is: 'next', tab: seen }
}

/** Its tab was closed, or shows something else. */
function afterCall({ tab, followedAt }: RecordedCall, tabs: readonly CallTab[], seen?: CallTab): CurrentCall {
  // The tab of an earlier call may stand open: it counts once somebody is heard there and the clinician is there, too.
  const isLater = ({ began }: CallTab) => began > (followedAt ?? tab.began)
  const isBack = (other: CallTab) => other === seen && other.isHeard && followedAt === undefined
  const news = tabs.filter((other) => isLater(other) || isBack(other))
  const again = news.find(
    (other) =>
      isSameRoom(tab.room, other.room) ||
      // A call that was there before, and can't be compared, is the next patient's.
      (isLater(other) && (followedAt !== undefined || seen === other) && mayBeRejoined(tab.room, other.room)),
  )
  if (again) return { is: 'joined again', tab: again }
  return followedAt === undefined && seen && news.includes(seen) ? { is: 'next', tab: seen } : { is: 'over' }
}

/** Its own tab is open and silent. */
function goesOnIn({ tab }: RecordedCall, other: CallTab, isSeen: boolean): boolean {
  if (!isSeen && other.began <= tab.began) return false
  const isSame = isSameRoom(tab.room, other.room)
  if (tab.silentSince > -Infinity) return isSame && other.isHeard
  return (other.isHeard || isSeen) && (isSame || isOpenedFrom(tab, other))
}

/** The page from which a call is joined may open it in a tab of its own: nobody is ever heard in the first. */
const isOpenedFrom = ({ tabId, room }: CallTab, other: CallTab) =>
  other.openerTabId === tabId && !areDifferentRooms(room, other.room)

/** When the clinician says so: another patient's call never goes on with this one's session. */
export const mayGoOnIn = ({ tab }: RecordedCall, other: CallTab): boolean =>
  other === tab ||
  isSameRoom(tab.room, other.room) ||
  isOpenedFrom(tab, other) ||
  (!tab.isInCall && mayBeRejoined(tab.room, other.room))
