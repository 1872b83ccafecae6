import type { Events } from './channels'

export type Listener = (event: unknown, value: unknown) => void

/** Where a page hears the shell. */
export interface Hearing {
  on(channel: string, listener: Listener): unknown
  removeListener(channel: string, listener: Listener): unknown
}

/**
 * A page has loaded before its screens listen: they wait for the session and for the rest of their code. What somebody
 * has just asked for, and what a window is to show, waits that long for the first callback.
 */
const WAITS_FOR_CALLBACK: readonly (keyof Events)[] = [
  'auth:deep-link-code',
  'calendar:connected',
  'calendar:claim',
  'connector:claim',
  'connector:drive-picked',
  'main:request-start-visit',
  'main:request-start-visit-from-event',
  'main:request-start-telehealth',
  'main:request-open-visit',
  'notch:request-login',
  'notch:request-resume',
  'notch:request-end-visit',
  'widget:request-open-calendar-settings',
  'tray:open-settings',
  'notch:state-change',
  'dictate:activity-changed',
  'dictate:capture-start',
  'dictate:latched',
  'dictate:capture-stop',
  'dictate:capture-abort',
  'dictate:blocked',
  'toast:push',
]
/** Whoever asked for anything else may have left by then. The next person's session is not theirs to resume or end. */
const OUTLASTS_SIGN_OUT = new Set<string>([
  'auth:deep-link-code',
  'notch:request-login',
] satisfies (keyof Events)[])
/** Later nobody expects it any more. */
const LONGEST_WAIT_MS = 20_000

export function createListen(line: Hearing, now = Date.now) {
  const waiting = new Map<string, { value: unknown; until: number }[]>()
  const listeners = new Map<string, Set<Listener>>()

  const listenersOf = (channel: string) => listeners.get(channel) ?? new Set<Listener>()
  const stillWaiting = (channel: string) => (waiting.get(channel) ?? []).filter(({ until }) => now() < until)

  for (const channel of WAITS_FOR_CALLBACK)
    line.on(channel, (_event, value) => {
      if (listenersOf(channel).size > 0) return
      waiting.set(channel, [...stillWaiting(channel), { value, until: now() + LONGEST_WAIT_MS }])
    })

  line.on('auth:state-change', (_event, isSignedIn) => {
    if (isSignedIn) return
    for (const channel of waiting.keys()) if (!OUTLASTS_SIGN_OUT.has(channel)) waiting.delete(channel)
  })

  function deliverWaiting(channel: string) {
    const hearing = [...listenersOf(channel)]
    if (hearing.length === 0) return
    const events = stillWaiting(channel)
    waiting.delete(channel)
    for (const { value } of events) for (const listener of hearing) listener(undefined, value)
  }

  /** Calls back with the value of each event until the returned function is called. */
  return (channel: string, callback: (value: unknown) => void) => {
    const listener: Listener = (_event, value) => callback(value)
    listeners.set(channel, listenersOf(channel).add(listener))
    line.on(channel, listener)
    // Whoever registers in the same moment hears it, too.
    queueMicrotask(() => deliverWaiting(channel))
    return () => {
      listenersOf(channel).delete(listener)
      line.removeListener(channel, listener)
    }
  }
}
