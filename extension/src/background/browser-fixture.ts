import { vi } from 'vitest'
import type { ExtensionPush } from '@/services/browser-extension/messages/extension-pushes'
import type { AppPort } from './app/app-ports'

/** As much of the browser as the worker's memory needs. Gives what is stored for the browser session. */
export function stubBrowser(stored: Record<string, unknown> = {}): Record<string, unknown> {
  const session = {
    get: async () => structuredClone(stored),
    set: async (values: object) => void Object.assign(stored, structuredClone(values)),
    remove: async (keys: string | string[]) => {
      for (const key of [keys].flat()) delete stored[key]
    },
  }
  vi.stubGlobal('chrome', {
    storage: { session, local: session },
    runtime: { getPlatformInfo: async () => ({}) },
    tabs: { query: async () => [] },
  })
  return stored
}

/** A page of the application in a tab of its own: what it hears, and how it leaves. */
export function pageIn(tabId: number) {
  const heard: ExtensionPush[] = []
  const onLeave: (() => void)[] = []
  const listeners: ((message: unknown) => void)[] = []
  const port: AppPort = {
    sender: { tab: { id: tabId } },
    postMessage: (push) => void heard.push(push),
    disconnect: () => undefined,
    onMessage: { addListener: (listener) => void listeners.push(listener) },
    onDisconnect: { addListener: (listener) => void onLeave.push(listener) },
  }
  return {
    port,
    heard,
    say: (message: unknown) => listeners.forEach((listener) => listener(message)),
    leave: () => onLeave.forEach((listener) => listener()),
  }
}
