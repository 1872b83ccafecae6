import type { CallPlatform } from '@/services/browser-extension/types'
import { callPlatformForUrl } from './call-platforms'
import type { CallRooms } from './call-record'
import { createTaskQueue } from '../task-queue'

// Turns what happens to tabs into calls that start and end. One thing after another, so that a tab which leaves while
// another enters never loses either.

/** A call page may pass through other addresses without leaving its call. */
const URL_FLAP_GRACE_MS = 3_000

export interface CallSignal {
  type: 'call-started' | 'call-ended'
  platform: CallPlatform
}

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
    if (!platform) return
    await store.write(others)
    await onSignal({ type: 'call-ended', platform }, tabId)
  }

  async function look({ id, incognito, url }: TabSnapshot) {
    if (id === undefined || incognito) return
    const platform = callPlatformForUrl(url)
    const rooms = await store.read()
    if (!platform) {
      if (rooms[id]) leaveSoon(id)
      return
    }
    stay(id)
    if (rooms[id]) return // a call keeps the platform that it was first seen with
    await store.write({ ...rooms, [id]: platform })
    await onSignal({ type: 'call-started', platform }, id)
  }

  async function move(newTabId: number, oldTabId: number) {
    stay(oldTabId)
    const { [oldTabId]: platform, ...others } = await store.read()
    if (!platform) return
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
    /** Brings the record in line with all tabs that are open. */
    reconcile: (tabs: readonly TabSnapshot[]) => run(() => compare(tabs)),
  }
}
