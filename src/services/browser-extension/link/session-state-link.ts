import type { SessionState } from '../messages/app-messages'
import { connectExtensionPort, postToExtensionPort } from './port'

// Keeps a port open as long as it lasts. A lost one is opened again after a growing wait; after eight tries in vain
// the link rests until somebody looks at the page.

const EXTENSION_PORT_RETRY_BASE_MS = 1_000
const EXTENSION_PORT_RETRY_MAX_MS = 30_000
const EXTENSION_PORT_MAX_RETRIES = 8

const extensionPortRetryDelay = (retry: number) =>
  Math.min(EXTENSION_PORT_RETRY_BASE_MS * 2 ** retry, EXTENSION_PORT_RETRY_MAX_MS)

/** Older extensions read the microphone's part. It is news only together with the cause of an interruption. */
const newsIn = (state: SessionState) => JSON.stringify({ ...state, interruptedByMicrophone: undefined })

interface LinkOptions {
  onPush: Parameters<typeof connectExtensionPort>[0]['onPush']
  readSessionState: () => SessionState
  connect?: typeof connectExtensionPort
  post?: typeof postToExtensionPort
}

/** Tells the extension of this page's session for as long as the link is open. */
export function createExtensionSessionStateLink({
  onPush,
  readSessionState,
  connect = connectExtensionPort,
  post = postToExtensionPort,
}: LinkOptions) {
  const closing = new AbortController()
  let retries = 0
  let retryTimer: ReturnType<typeof setTimeout> | undefined
  let disconnect = () => {}
  let lastSent: SessionState | null = null

  function send(state: SessionState) {
    lastSent = state
    post({ type: 'session-state', ...state })
  }

  function retryLater() {
    if (closing.signal.aborted || retries >= EXTENSION_PORT_MAX_RETRIES) return
    retryTimer = setTimeout(open, extensionPortRetryDelay(retries))
    retries += 1
  }

  function open() {
    retryTimer = undefined
    disconnect = connect({
      // Only an extension that speaks is there: a port to a missing one opens, too, and closes at once.
      onPush: (push) => {
        retries = 0
        onPush(push)
      },
      onDisconnect: retryLater,
    })
    send(readSessionState())
  }

  function openWhenLookedAt() {
    if (retries < EXTENSION_PORT_MAX_RETRIES || retryTimer !== undefined) return
    retries = 0
    disconnect()
    open()
  }

  open()
  globalThis.window?.addEventListener('focus', openWhenLookedAt, { signal: closing.signal })

  return {
    sessionStateChanged: () => {
      const state = readSessionState()
      if (!lastSent || newsIn(state) !== newsIn(lastSent)) send(state)
    },
    close: () => {
      closing.abort()
      clearTimeout(retryTimer)
      disconnect()
    },
  }
}
