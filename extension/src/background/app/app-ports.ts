import { appMessageSchema, type AppMessage } from '@/services/browser-extension/messages/app-messages'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type { AppFeature } from '@/services/browser-extension/types'
import { stayAwakeUntil } from './stay-awake'

// The ports that pages of the application hold open, one for each of their tabs, in the order in which the tabs came.

/** As much of the browser's port as it takes. */
export interface AppPort {
  sender?: { tab?: { id?: number } }
  postMessage: (push: ExtensionPush) => void
  disconnect: () => void
  onMessage: { addListener: (listener: (message: unknown) => void) => void }
  onDisconnect: { addListener: (listener: () => void) => void }
}

export interface AppInbox {
  receive: (tabId: number, message: AppMessage) => void
  /** The page was closed or left, or connected no more. */
  gone: (tabId: number) => void
}

const ports = new Map<number, AppPort>()
const features = new Map<number, readonly AppFeature[]>()

/** Gives the page's tab, or null for a port that came from none. */
export function openAppPort(port: AppPort, inbox: AppInbox): number | null {
  const tabId = port.sender?.tab?.id
  if (tabId === undefined) {
    port.disconnect()
    return null
  }
  ports.set(tabId, port)
  port.onMessage.addListener((received) => {
    const { data: message } = appMessageSchema.safeParse(received)
    if (message?.type === 'app-hello') features.set(tabId, message.features)
    if (message) inbox.receive(tabId, message)
  })
  const closed = new Promise<void>((resolve) => port.onDisconnect.addListener(() => resolve()))
  stayAwakeUntil(closed)
  port.onDisconnect.addListener(() => {
    if (ports.get(tabId) !== port) return // a reloaded page has opened its next one
    ports.delete(tabId)
    features.delete(tabId)
    inbox.gone(tabId)
  })
  return tabId
}

export const isAppConnected = () => ports.size > 0
export const isAppTabConnected = (tabId: number) => ports.has(tabId)
export const connectedAppTabs = () => [...ports.keys()]
/** Whether the page in that tab said that it can do this. */
export const appSupports = (tabId: number, feature: AppFeature) =>
  features.get(tabId)?.includes(feature) ?? false

export function postToTab(tabId: number, push: ExtensionPush): boolean {
  try {
    ports.get(tabId)?.postMessage(push)
    return ports.has(tabId)
  } catch {
    return false
  }
}

/** To the page that has been connected for longest. */
export function postToConnectedApp(push: ExtensionPush): boolean {
  const [tabId] = ports.keys()
  return tabId !== undefined && postToTab(tabId, push)
}

export function postToConnectedApps(push: ExtensionPush): void {
  for (const tabId of ports.keys()) postToTab(tabId, push)
}
