import { env } from '@/config/environment/env'
import { addScript } from '@/utils/drawing/add-script'
import type { BootSettings } from './boot-settings'
import { keepMessagePrefilled } from './prefill'
import './messenger.css'

/**
 * The support messenger, an outside service. Order: it is known who asks, the script is sent for, the messenger is
 * booted and takes commands; until the script has arrived, a stub keeps them for it. Where no messenger will come,
 * the support page opens instead.
 */

type Messenger = (command: string, ...values: unknown[]) => unknown

declare global {
  interface Window {
    Intercom?: Messenger
    /** Nothing here sets it; whoever embeds the messenger beside these screens may. */
    intercomSettings?: object
  }
}

let status: 'waiting' | 'booted' | 'unavailable' = 'waiting'
let queueStub: Messenger | undefined
/** The messenger was to open before it was booted. */
let pendingOpen: { message?: string } | undefined

export const isSupportChatEnabled = Boolean(env.INTERCOM_APP_ID)

/** Boots the messenger with whoever is signed in, or tells the booted one what has changed. */
export function presentSupportChat(settings: BootSettings) {
  if (status === 'booted') {
    tell('update', settings)
    return
  }
  loadSupportChat()
  tell('boot', settings)
  status = 'booted'
  if (pendingOpen) show(pendingOpen.message)
  pendingOpen = undefined
}

export function shutdownSupportChat() {
  if (status === 'booted') tell('shutdown')
  status = 'waiting'
}

/** A content blocker keeps the script out, or the backend doesn't say who asks. */
export function giveUpSupportChat() {
  status = 'unavailable'
  if (pendingOpen) openSupportUrl()
  pendingOpen = undefined
}

export function openSupportChat() {
  const isReady = status === 'booted' && window.Intercom !== queueStub
  if (!isReady || !show()) openSupportUrl()
}

/** Unlike the plain opening this waits for a messenger that is still to come. */
export function openSupportChatWithMessage(message?: string) {
  if (isSupportChatEnabled && status === 'waiting') pendingOpen = { message }
  else if (status !== 'booted' || !show(message)) openSupportUrl()
}

export function openSupportUrl() {
  window.open(env.SUPPORT_URL, '_blank', 'noopener,noreferrer')
}

function show(message?: string): boolean {
  if (message === undefined) return tell('show')
  const send = () => tell('showNewMessage', message)
  const isShown = send()
  if (isShown) keepMessagePrefilled(send)
  return isShown
}

/** Whether the messenger, or its stub, took the command. */
function tell(command: string, ...values: unknown[]): boolean {
  try {
    window.Intercom?.(command, ...values)
    return window.Intercom !== undefined
  } catch {
    return false
  }
}

function loadSupportChat() {
  if (window.Intercom) {
    tell('reattach_activator')
    tell('update', window.intercomSettings)
    return
  }
  const queue: unknown[][] = []
  queueStub = Object.assign((...call: unknown[]) => queue.push(call), { q: queue })
  window.Intercom = queueStub
  if (document.readyState === 'complete') addMessengerScript()
  else window.addEventListener('load', addMessengerScript, { once: true })
}

function addMessengerScript() {
  const address = env.SUPPORT_CHAT_SCRIPT_URL ?? `https://widget.intercom.io/widget/${env.INTERCOM_APP_ID}`
  const onError = () => {
    delete window.Intercom
    giveUpSupportChat()
  }
  addScript(address, { onLoad: () => {}, onError })
}
