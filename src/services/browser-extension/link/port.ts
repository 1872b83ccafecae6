import { env } from '@/config/environment/env'
import { queryClient } from '@/config/queries/query-client'
import { userQueries } from '@/services/users'
import { APP_FEATURE } from '../constants'
import type { AppMessage, BackgroundStartOutcome } from '../messages/app-messages'
import { extensionPushSchema, type ExtensionPush } from '../messages/extension-pushes'
import { settleAlert } from './alert-replies'
import { getExtensionRuntime, type ExtensionPort, type ExtensionRuntime } from './runtime'

/** All messages to the extension go here. A page has one port at a time. */
let currentPort: ExtensionPort | null = null

export const isExtensionPortOpen = () => currentPort !== null

/** False when nobody could take the message: the next port begins with the state as it is then. */
export function postToExtensionPort(message: AppMessage): boolean {
  try {
    // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a port has one other end
    currentPort?.postMessage(message)
  } catch {
    currentPort = null
  }
  return currentPort !== null
}

const readLastError = (runtime: ExtensionRuntime) => runtime.lastError

interface PortListeners {
  onPush: (push: Exclude<ExtensionPush, { type: 'alert-applied' }>) => void
  /** At most once, and not when this side closes the port. */
  onDisconnect: () => void
}

/** Opens the port and greets the extension. What is returned closes it. */
export function connectExtensionPort(
  { onPush, onDisconnect }: PortListeners,
  runtime = getExtensionRuntime(),
): () => void {
  if (!runtime) return () => {}
  let port: ExtensionPort
  try {
    port = runtime.connect(env.BROWSER_EXTENSION_ID)
  } catch {
    onDisconnect()
    return () => {}
  }

  let isLive = true
  const end = () => {
    isLive = false
    if (currentPort === port) currentPort = null
  }
  currentPort = port
  port.onMessage.addListener((message) => {
    const { data: push } = extensionPushSchema.safeParse(message)
    if (push?.type === 'alert-applied') settleAlert(push.alertId, push.popupShown)
    else if (push && isLive) onPush(push)
  })
  port.onDisconnect.addListener(() => {
    readLastError(runtime)
    const wasLive = isLive
    end()
    if (wasLive) onDisconnect()
  })
  postToExtensionPort({
    type: 'app-hello',
    features: Object.values(APP_FEATURE),
    userId: queryClient.getQueryData(userQueries.me.queryKey)?.id,
  })
  return () => {
    end()
    port.disconnect()
  }
}

export const postBackgroundStartResult = (requestId: string, outcome: BackgroundStartOutcome) =>
  postToExtensionPort({ type: 'background-start-result', requestId, outcome })
export const postBackgroundEndResult = (requestId: string, ended: boolean) =>
  postToExtensionPort({ type: 'background-end-result', requestId, ended })
export const cancelAwaitCallTab = () => postToExtensionPort({ type: 'await-call-tab-cancel' })
export const focusCallTab = () => postToExtensionPort({ type: 'focus-call-tab' })
export const focusCapturedTab = () => postToExtensionPort({ type: 'focus-captured-tab' })
export const openMeetingViaExtension = (url: string) => postToExtensionPort({ type: 'open-meeting', url })
