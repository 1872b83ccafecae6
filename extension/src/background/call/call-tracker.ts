import { callRoomForUrl, isCallPage } from './call-platforms'
import type { CallRooms } from './call-record'
import { areDifferentRooms, isSameRoom, type CallRoom } from './call-room'
import { changeOf, type LeftRoom } from './left-room'
import { createTaskQueue } from '../task-queue'

// Turns what happens to tabs into calls that start and end. One thing after another, so that a tab which leaves while
// another enters never loses either.

export type CallSignal =
  | { type: 'call-started'; room: CallRoom }
  /** The call may go on in another tab, where its link was opened again, or in silence. */
  | { type: 'call-ended'; room: CallRoom; goesOnInTab: number | null; isOnlySilent: boolean }

type TabSnapshot = Pick<chrome.tabs.Tab, 'id' | 'incognito' | 'url'>

interface TrackerOptions {
  onSignal: (signal: CallSignal, tabId: number) => Promise<unknown>
  /** The browser put a new tab in the place of an old one. */
  onMoved: (oldTabId: number, newTabId: number) => Promise<unknown>
  store: { read: () => Promise<CallRooms>; write: (rooms: CallRooms) => Promise<unknown> }
  isHeard: (tabId: number) => Promise<boolean>
  /** What the store must not hold. A worker that was stopped learns it anew from the tabs. */
  seenRooms?: Map<number, CallRoom>
}

export function createCallTracker({
  onSignal,
  onMoved,
  store,
  isHeard,
  seenRooms = new Map(),
}: TrackerOptions) {
  const inTurn = createTaskQueue()
  const run = (task: () => Promise<void>) => inTurn(task).catch(() => undefined)
  const leftRooms = new Map<number, LeftRoom & { room: CallRoom }>()
  const changes = new Map<number, ReturnType<typeof setTimeout>>()

  function stay(tabId: number) {
    clearTimeout(changes.get(tabId))
    changes.delete(tabId)
  }

  function forgetLeftRoom(tabId: number) {
    stay(tabId)
    leftRooms.delete(tabId)
  }

  function awaitChange(tabId: number, isHeardNow: boolean) {
    stay(tabId)
    const left = leftRooms.get(tabId)
    const change = left && changeOf(left, isHeardNow)
    if (!change) return
    const timer = setTimeout(() => {
      // The tab may have changed while this waited for its turn.
      void run(async () => (changes.get(tabId) === timer ? apply(tabId, left, change.to) : undefined))
    }, change.afterMs)
    changes.set(tabId, timer)
  }

  async function apply(
    tabId: number,
    left: LeftRoom & { room: CallRoom },
    change: 'heard' | 'over' | 'forgotten',
  ) {
    forgetLeftRoom(tabId)
    if (change === 'forgotten') return
    const isOn = change === 'heard'
    leftRooms.set(tabId, { ...left, isInCall: isOn, hasVoice: isOn })
    awaitChange(tabId, isOn)
    if (!isOn) await leave(tabId, left.hasVoice)
    else if (!left.isInCall) await enter(tabId, left.room)
  }

  async function enter(tabId: number, room: CallRoom) {
    seenRooms.set(tabId, room)
    await store.write({ ...(await store.read()), [tabId]: room.platform })
    await onSignal({ type: 'call-started', room }, tabId)
  }

  async function leave(tabId: number, isOnlySilent = false) {
    const { [tabId]: platform, ...others } = await store.read()
    const room = seenRooms.get(tabId)
    seenRooms.delete(tabId)
    if (!platform) return
    await store.write(others)
    const [goesOnInTab = null] = Array.from(seenRooms)
      .filter(([other, seen]) => room && isSameRoom(room, seen) && leftRooms.get(other)?.isCallPage !== false)
      .map(([other]) => other)
    await onSignal(
      { type: 'call-ended', room: room ?? { platform, names: {} }, goesOnInTab, isOnlySilent },
      tabId,
    )
  }

  async function look({ id, incognito, url }: TabSnapshot) {
    if (id === undefined || incognito) return
    const room = callRoomForUrl(url)
    const { [id]: platform } = await store.read()
    const known = platform && (seenRooms.get(id) ?? { platform, names: {} })
    if (!room) {
      await lookOutside(id, url, known)
      return
    }
    forgetLeftRoom(id)
    if (known && !areDifferentRooms(known, room)) {
      seenRooms.set(id, { ...room, names: { ...known.names, ...room.names } })
      return
    }
    if (platform) await leave(id)
    await enter(id, room)
  }

  async function lookOutside(id: number, url: string | undefined, known: CallRoom | undefined) {
    const before = leftRooms.get(id)
    const room = known ?? before?.room
    if (!room) return
    const left = { isInCall: !!known, hasVoice: false, isCallPage: isCallPage(url, room.platform) }
    if (before?.isCallPage === left.isCallPage) return
    leftRooms.set(id, { ...left, room })
    awaitChange(id, await isHeard(id))
  }

  async function move(newTabId: number, oldTabId: number) {
    forgetLeftRoom(oldTabId)
    const { [oldTabId]: platform, ...others } = await store.read()
    const room = seenRooms.get(oldTabId)
    seenRooms.delete(oldTabId)
    if (!platform) return
    if (room) seenRooms.set(newTabId, room)
    await store.write({ ...others, [newTabId]: platform })
    await onMoved(oldTabId, newTabId)
  }

  async function close(tabId: number) {
    forgetLeftRoom(tabId)
    await leave(tabId)
  }

  async function compare(tabs: readonly TabSnapshot[]) {
    const open = new Set(tabs.map(({ id }) => id))
    const recorded = Object.keys(await store.read()).map(Number)
    for (const tabId of recorded) if (!open.has(tabId)) await close(tabId)
    for (const tab of tabs) await look(tab)
  }

  return {
    /** The tab shows another address. */
    observe: (tab: TabSnapshot) => run(() => look(tab)),
    /** The tab is heard now, or has fallen silent. */
    listen: (tabId: number, isHeardNow: boolean) => run(async () => awaitChange(tabId, isHeardNow)),
    /** The tab was closed. */
    forget: (tabId: number) => run(() => close(tabId)),
    replace: (newTabId: number, oldTabId: number) => run(() => move(newTabId, oldTabId)),
    /** Brings the record in line with all tabs that are open. They are read in turn, so that no older news follows. */
    reconcile: (readTabs: () => Promise<readonly TabSnapshot[]>) =>
      run(async () => compare(await readTabs())),
  }
}
