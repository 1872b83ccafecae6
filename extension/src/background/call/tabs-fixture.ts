import { vi } from 'vitest'
import { POPUP_PORT_NAME } from '../../shared/popup-urls'
import { pageIn } from '../browser-fixture'

type Listener = (...args: unknown[]) => unknown
type Tab = Pick<chrome.tabs.Tab, 'id' | 'url' | 'audible' | 'openerTabId'>

function storageArea() {
  const stored = new Map<string, unknown>()
  return {
    get: async (keys: string | string[]) =>
      structuredClone(
        Object.fromEntries([keys].flat().flatMap((key) => (stored.has(key) ? [[key, stored.get(key)]] : []))),
      ),
    set: async (values: object) => {
      for (const [key, value] of Object.entries(structuredClone(values))) stored.set(key, value)
    },
    remove: async (keys: string | string[]) => [keys].flat().forEach((key) => stored.delete(key)),
    clear: () => stored.clear(),
  }
}

/** Tabs in which a clinician works, and the whole worker that watches them. What it asks for besides does nothing. */
export function openBrowser() {
  const tabs = new Map<number, Tab>()
  const listeners = new Map<string, Listener[]>()
  const [session, local] = [storageArea(), storageArea()]
  const popups: number[] = []
  let frontTabId: number | undefined
  let isPopupOpen = false

  const readTab = (id: number) => ({
    ...tabs.get(id),
    windowId: 1,
    active: id === frontTabId,
    incognito: false,
  })
  const answers: Record<string, unknown> = {
    'storage.session': session,
    'storage.local': local,
    'tabs.get': async (id: number) => (tabs.has(id) ? readTab(id) : Promise.reject(new Error('No such tab'))),
    'tabs.query': async ({ active }: chrome.tabs.QueryInfo) =>
      [...tabs.keys()].filter((id) => !active || id === frontTabId).map(readTab),
    'windows.get': async () => ({ focused: true }),
    'windows.getLastFocused': async () => ({ id: 1, focused: true }),
    'action.openPopup': async () => {
      if (isPopupOpen) throw new Error('Failed to open popup.')
      popups.push(frontTabId ?? 0)
    },
    'runtime.getContexts': async () => (isPopupOpen ? [{}] : []),
    'tabCapture.getMediaStreamId': async ({ targetTabId }: { targetTabId: number }) => `${targetTabId}`,
  }
  const part = (path: string): unknown =>
    answers[path] ??
    new Proxy(async () => undefined, {
      get: (_, name) => {
        const inner = path ? `${path}.${String(name)}` : String(name)
        const addListener = (listener: Listener) =>
          listeners.set(inner, [...(listeners.get(inner) ?? []), listener])
        return /\.on[A-Z]/.test(inner) ? { addListener } : part(inner)
      },
    })
  const fire = (event: string, ...args: unknown[]) =>
    listeners.get(event)?.forEach((listener) => listener(...args))

  /** Also after an update of the extension, which empties the storage of the browser's session. A pause does not. */
  async function startWorker({ afterPause = false } = {}) {
    listeners.clear()
    if (!afterPause) session.clear()
    vi.resetModules()
    vi.stubGlobal('chrome', part(''))
    await import('../service-worker')
  }

  function look(id: number) {
    frontTabId = id
    fire('tabs.onActivated', { windowId: 1, tabId: id })
  }
  function change(id: number, changed: Partial<Tab>) {
    tabs.set(id, { id, ...tabs.get(id), ...changed })
    fire('tabs.onUpdated', id, changed, readTab(id))
  }
  return {
    popups,
    startWorker,
    look,
    change,
    /** In a new tab, or in one that is open. */
    open: (id: number, url: string, openerTabId?: number) => {
      change(id, { url, openerTabId })
      look(id)
    },
    hear: (id: number) => change(id, { audible: true }),
    silence: (id: number) => change(id, { audible: false }),
    close: (id: number) => {
      tabs.delete(id)
      fire('tabs.onRemoved', id)
    },
    /** That stays open, and hears when it is to be drawn anew. */
    showPopup: (redraw: () => void) => {
      isPopupOpen = true
      fire('runtime.onConnect', {
        name: POPUP_PORT_NAME,
        postMessage: redraw,
        onDisconnect: { addListener: () => undefined },
      })
    },
    click: (id: number) => fire('action.onClicked', readTab(id)),
    connect(pageTabId: number) {
      const page = pageIn(pageTabId)
      fire('runtime.onConnectExternal', page.port)
      return page
    },
    ask: (pageTabId: number, request: object) =>
      new Promise<unknown>((answer) =>
        fire('runtime.onMessageExternal', request, { tab: { id: pageTabId } }, answer),
      ),
  }
}
