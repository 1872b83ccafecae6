import { CLIENT_PERSONA, getClientPersona } from '@/config/environment/client-persona'
import { env } from '@/config/environment/env'
import { BROWSER, detectBrowser } from '@/services/microphone'
import { isMobileDevice } from '@/utils/client-environment'

interface PortEvent<Listener> {
  addListener: (listener: Listener) => void
}

export interface ExtensionPort {
  postMessage: (message: unknown) => void
  disconnect: () => void
  onMessage: PortEvent<(message: unknown) => void>
  onDisconnect: PortEvent<() => void>
}

/** As much of the browser's messaging as a web page needs to reach an extension. */
export interface ExtensionRuntime {
  /** Only set while a reply or a disconnect is being told. The browser complains when nobody reads it. */
  lastError?: unknown
  sendMessage: (extensionId: string, message: unknown, onReply: (reply: unknown) => void) => void
  connect: (extensionId: string) => ExtensionPort
}

const EXTENSION_BROWSERS: readonly string[] = [BROWSER.CHROME, BROWSER.EDGE]

/** Whether this browser could have the extension at all. */
export const isExtensionSupported = () =>
  env.BROWSER_EXTENSION_ENABLED &&
  getClientPersona() !== CLIENT_PERSONA.DESKTOP_APP &&
  !isMobileDevice() &&
  EXTENSION_BROWSERS.includes(detectBrowser())

/** Null where no message can reach an extension. Browsers offer it only while one listens to this site. */
export function getExtensionRuntime(): ExtensionRuntime | null {
  if (!isExtensionSupported()) return null
  const chrome: { runtime?: Partial<ExtensionRuntime> } | undefined = Reflect.get(globalThis, 'chrome')
  const runtime = chrome?.runtime
  return isComplete(runtime) ? runtime : null
}

const isComplete = (runtime?: Partial<ExtensionRuntime>): runtime is ExtensionRuntime =>
  typeof runtime?.sendMessage === 'function' && typeof runtime.connect === 'function'
