const TICK_INTERVAL_MS = 45

const subscribers = new Set<() => void>()
let timer: ReturnType<typeof setInterval> | undefined

/** A page that records is not slowed down behind other tabs, where nobody sees its meters. */
const tickAll = () => document.hidden || subscribers.forEach((tick) => tick())

/**
 * One clock for every meter on the page; it runs only while someone is subscribed. It asks for no animation frames: the
 * browser draws one when a bar has changed, and none while nobody speaks.
 */
export function subscribeWaveformTicker(tick: () => void) {
  if (subscribers.size === 0) timer = setInterval(tickAll, TICK_INTERVAL_MS)
  subscribers.add(tick)
  return () => {
    subscribers.delete(tick)
    if (subscribers.size === 0) clearInterval(timer)
  }
}
