import { createTaskQueue } from '../task-queue'
import { callPageOf, callRoomForUrl, platformOfJoinedCall } from './call-platforms'
import type { CallRooms } from './call-record'
import { areDifferentRooms, isSameRoom, type CallRoom } from './call-room'
import { changeOf, MOMENT_MS, SILENCE_MS, silenceOf, type CallEnd, type CallTab } from './call-tab'

// Turns what happens to tabs into calls that start and end. One thing after another, so that a tab which leaves while
// another enters never loses either.

export type CallSignal = { type: 'call-started' } | { type: 'call-ended'; end: CallEnd }

type TabSnapshot = Pick<chrome.tabs.Tab, 'id' | 'incognito' | 'url' | 'audible' | 'openerTabId'>

interface TrackerOptions {
  onSignal: (signal: CallSignal, tab: CallTab) => Promise<unknown>
  /** The browser put a new tab in the place of an old one. */
  onMoved: (oldTabId: number, newTabId: number) => Promise<unknown>
  store: { read: () => Promise<CallRooms>; write: (rooms: CallRooms) => Promise<unknown> }
  /** What is known of them besides. */
  callTabs?: Map<number, CallTab>
}

export function createCallTracker({ onSignal, onMoved, store, callTabs = new Map() }: TrackerOptions) {
  const inTurn = createTaskQueue()
  const run = (task: () => Promise<void>) => inTurn(task).catch(() => undefined)
  const changes = new Map<CallTab, ReturnType<typeof setTimeout>>()
  let callCount = 0

  function stay(tab: CallTab) {
    clearTimeout(changes.get(tab))
    changes.delete(tab)
  }

  function awaitChange(tab: CallTab) {
    stay(tab)
    const change = changeOf(tab)
    if (!change) return
    const timer = setTimeout(() => {
      // The tab may have changed while this waited for its turn.
      void run(async () => (changes.get(tab) === timer ? apply(tab, change.to) : undefined))
    }, change.afterMs)
    changes.set(tab, timer)
  }

  async function apply(tab: CallTab, change: 'heard' | 'forgotten' | CallEnd) {
    stay(tab)
    if (change === 'forgotten') await close(tab)
    else if (change !== 'heard') await leave(tab, change)
    else {
      tab.voice = 'here'
      // One that was there when the worker started has not begun now.
      if (!tab.isInCall) await enter(tab, tab.room.isForgotten ? tab.began : (callCount += 1))
      else if (tab.isInDoubt) await enter(tab, tab.began)
    }
  }

  async function enter(tab: CallTab, began: number) {
    Object.assign(tab, { isInCall: true, isInDoubt: false, began })
    awaitChange(tab)
    await store.write({ ...(await store.read()), [tab.tabId]: tab.room.platform })
    await onSignal({ type: 'call-started' }, tab)
  }

  /** In doubt, a click there still starts a session. */
  async function leave(tab: CallTab, end: CallEnd) {
    if (!tab.isInCall) return
    Object.assign(tab, { isInCall: end === 'in doubt', isInDoubt: end === 'in doubt' })
    awaitChange(tab)
    if (end === 'over') {
      const { [tab.tabId]: _left, ...others } = await store.read()
      await store.write(others)
    }
    await onSignal({ type: 'call-ended', end }, tab)
  }

  /** Also when the worker has forgotten it meanwhile. */
  async function knownTab(tabId: number): Promise<CallTab | undefined> {
    const { [tabId]: platform } = await store.read()
    if (platform && !callTabs.has(tabId)) {
      callTabs.set(tabId, {
        ...newTab(tabId, { platform, names: {}, isForgotten: true }),
        isInCall: true,
        silentSince: Date.now(),
      })
    }
    return callTabs.get(tabId)
  }

  async function look({ id, incognito, url, audible = false, openerTabId }: TabSnapshot, isFound = false) {
    if (id === undefined || incognito) return
    const room = callRoomForUrl(url)
    const known = await knownTab(id)
    if (known) hear(known, audible)
    if (!room) {
      if (known) lookOutside(known, url)
      else if (isFound) awaitVoice(id, url, audible)
      return
    }
    if (known?.isInCall && !isNextInvitation(known, room)) {
      known.room = { ...room, names: { ...known.room.names, ...room.names } }
      known.page = 'room'
      awaitChange(known)
      return
    }
    if (known) await close(known)
    const tab = { ...newTab(id, room), isHeard: audible, openerTabId }
    if (isFound) tab.silentSince = Date.now()
    callTabs.set(id, tab)
    await enter(tab, isFound ? 0 : (callCount += 1))
  }

  /** An update of the extension has forgotten the call, if there is one: then somebody speaks there. */
  function awaitVoice(tabId: number, url: string | undefined, isHeard: boolean) {
    const platform = platformOfJoinedCall(url)
    if (!platform) return
    const room = { platform, names: {}, isForgotten: true }
    const tab: CallTab = { ...newTab(tabId, room), page: 'joined', isHeard }
    callTabs.set(tabId, tab)
    awaitChange(tab)
  }

  function lookOutside(tab: CallTab, url: string | undefined) {
    const page = callPageOf(url, tab.room.platform)
    if (page === tab.page) return
    tab.page = page
    if (tab.voice === 'here') tab.voice = 'on an earlier page'
    // Whoever has spoken there was forgotten with the room.
    else if (tab.room.isForgotten && page !== 'elsewhere') tab.voice = 'here'
    awaitChange(tab)
  }

  async function move(newTabId: number, oldTabId: number) {
    const tab = await knownTab(oldTabId)
    if (!tab) return
    callTabs.delete(oldTabId)
    callTabs.set(newTabId, Object.assign(tab, { tabId: newTabId }))
    if (!tab.isInCall) return
    const { [oldTabId]: platform = tab.room.platform, ...others } = await store.read()
    await store.write({ ...others, [newTabId]: platform })
    await onMoved(oldTabId, newTabId)
  }

  async function close(tab: CallTab) {
    await leave(tab, 'over')
    stay(tab)
    callTabs.delete(tab.tabId)
  }

  async function closeTab(tabId: number) {
    const tab = await knownTab(tabId)
    if (tab) await close(tab)
  }

  async function compare(tabs: readonly TabSnapshot[]) {
    const open = new Set(tabs.map(({ id }) => id))
    const inCalls = Object.keys(await store.read()).map(Number)
    for (const tabId of inCalls) if (!open.has(tabId)) await closeTab(tabId)
    // What is known comes first: the recorded call must not be taken for one that begins beside another.
    const isKnown = ({ id }: TabSnapshot) => id !== undefined && inCalls.includes(id)
    for (const tab of tabs.filter(isKnown)) await look(tab, true)
    for (const tab of tabs) if (!isKnown(tab)) await look(tab, true)
  }

  return {
    /** The tab shows another address. */
    observe: (tab: TabSnapshot) => run(() => look(tab)),
    /** The tab is heard now, or has fallen silent. */
    listen: (tabId: number, isHeardNow: boolean) =>
      run(async () => {
        const tab = await knownTab(tabId)
        if (!tab) return
        hear(tab, isHeardNow)
        awaitChange(tab)
      }),
    /** The tab was closed. */
    forget: (tabId: number) => run(() => closeTab(tabId)),
    replace: (newTabId: number, oldTabId: number) => run(() => move(newTabId, oldTabId)),
    /** Brings the record in line with all tabs that are open. They are read in turn, so that no older news follows. */
    reconcile: (readTabs: () => Promise<readonly TabSnapshot[]>) =>
      run(async () => compare(await readTabs())),
  }
}

const newTab = (tabId: number, room: CallRoom): CallTab => ({
  tabId,
  room,
  page: 'room',
  isInCall: false,
  isInDoubt: false,
  voice: 'nowhere',
  isHeard: false,
  heardSince: -Infinity,
  silentSince: -Infinity,
  began: 0,
  openerTabId: undefined,
  nextOffer: 'none',
})

/**
 * On its way into a call a tab passes through several forms of address. Once anything was heard there and the room has
 * left the address, an invitation that can't be compared with it may be the next patient's.
 */
const isNextInvitation = ({ room, page, voice, heardSince }: CallTab, invited: CallRoom) =>
  areDifferentRooms(room, invited) ||
  (page !== 'room' && (voice !== 'nowhere' || heardSince > -Infinity) && !isSameRoom(room, invited))

function hear(tab: CallTab, isHeard: boolean) {
  if (isHeard && (tab.nextOffer === 'after a moment' || tab.nextOffer === 'after a silence')) {
    const isNext = silenceOf(tab) >= (tab.nextOffer === 'after a moment' ? MOMENT_MS : SILENCE_MS)
    tab.nextOffer = isNext ? 'once heard' : 'after a silence'
  }
  if (tab.isHeard && !isHeard) tab.silentSince = Date.now()
  if (!tab.isHeard && isHeard) tab.heardSince = Date.now()
  tab.isHeard = isHeard
}
