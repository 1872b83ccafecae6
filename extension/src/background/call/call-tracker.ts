import { callRoomForUrl } from './call-platforms'
import type { CallRooms } from './call-record'
import { areDifferentRooms, isSameRoom, type CallRoom } from './call-room'
import { createTaskQueue } from '../task-queue'

// Turns what happens to tabs into calls that start and end. One thing after another, so that a tab which leaves while
// another enters never loses either.

/** A call page may pass through other addresses without leaving its call. */
const URL_FLAP_GRACE_MS = 3_000

export type CallSignal =
  | { type: 'call-started'; room: CallRoom }
  /** The call may go on in another tab, where its link was opened again. */
  | { type: 'call-ended'; room: CallRoom; goesOnInTab: number | null }

type TabSnapshot = Pick<chrome.tabs.Tab, 'id' | 'incognito' | 'url'>

interface TrackerOptions {
  onSignal: (signal: CallSignal, tabId: number) => Promise<unknown>
  /** The browser put a new tab in the place of an old one. */
  onMoved: (oldTabId: number, newTabId: number) => Promise<unknown>
  store: { read: () => Promise<CallRooms>; write: (rooms: CallRooms) => Promise<unknown> }
}

export function createCallTracker({ onSignal, onMoved, store }: TrackerOptions) {
  const inTurn = createTaskQueue()
  const run = (task: () => Promise<void>) => inTurn(task).catch(() => undefined)
  const leaving = new Map<number, ReturnType<typeof setTimeout>>()
  /** What the store must not hold. A worker that was stopped learns it anew from the tabs. */
  const seenRooms = new Map<number, CallRoom>()

  function stay(tabId: number) {
    clearTimeout(leaving.get(tabId))
    leaving.delete(tabId)
  }

  function leaveSoon(tabId: number) {
    if (leaving.has(tabId)) return
    const timer = setTimeout(() => {
      // The tab may have come back while this waited for its turn.
      void run(async () => (leaving.get(tabId) === timer ? leave(tabId) : undefined))
    }, URL_FLAP_GRACE_MS)
    leaving.set(tabId, timer)
  }

  async function leave(tabId: number) {
    stay(tabId)
    const { [tabId]: platform, ...others } = await store.read()
    const room = seenRooms.get(tabId)
    seenRooms.delete(tabId)
    if (!platform) return
    await store.write(others)
    const [goesOnInTab = null] = Array.from(seenRooms)
      .filter(([other, seen]) => room && isSameRoom(room, seen) && !leaving.has(other))
      .map(([other]) => other)
    await onSignal({ type: 'call-ended', room: room ?? { platform, names: {} }, goesOnInTab }, tabId)
  }

  async function look({ id, incognito, url }: TabSnapshot) {
    if (id === undefined || incognito) return
    const room = callRoomForUrl(url)
    const { [id]: platform } = await store.read()
    if (!room) {
      if (platform) leaveSoon(id)
      return
    }
    const known = platform && (seenRooms.get(id) ?? { platform, names: {} })
    if (known && !areDifferentRooms(known, room)) {
      stay(id)
      seenRooms.set(id, { ...room, names: { ...known.names, ...room.names } })
      return
    }
    if (platform) await leave(id)
    seenRooms.set(id, room)
    await store.write({ ...(await store.read()), [id]: room.platform })
    await onSignal({ type: 'call-started', room }, id)
  }

  async function move(newTabId: number, oldTabId: number) {
    stay(oldTabId)
    const { [oldTabId]: platform, ...others } = await store.read()
    const room = seenRooms.get(oldTabId)
    seenRooms.delete(oldTabId)
    if (!platform) return
    if (room) seenRooms.set(newTabId, room)
    await store.write({ ...others, [newTabId]: platform })
    await onMoved(oldTabId, newTabId)
  }

  async function compare(tabs: readonly TabSnapshot[]) {
    const open = new Set(tabs.map(({ id }) => id))
    const recorded = Object.keys(await store.read()).map(Number)
    for (const tabId of recorded) if (!open.has(tabId)) await leave(tabId)
    for (const tab of tabs) await look(tab)
  }

  return {
    /** The tab shows another address. */
    observe: (tab: TabSnapshot) => run(() => look(tab)),
    /** The tab was closed. */
    forget: (tabId: number) => run(() => leave(tabId)),
    replace: (newTabId: number, oldTabId: number) => run(() => move(newTabId, oldTabId)),
    /** Brings the record in line with all tabs that are open. They are read in turn, so that no older news follows. */
    reconcile: (readTabs: () => Promise<readonly TabSnapshot[]>) =>
      run(async () => compare(await readTabs())),
  }
}
