const TICK_INTERVAL_MS = 45

const subscribers = new Set<() => void>()
let frame = 0
let lastTickAt = 0

function onFrame(now: number) {
  frame = requestAnimationFrame(onFrame)
  if (now - lastTickAt < TICK_INTERVAL_MS) return
  lastTickAt = now
  for (const tick of subscribers) tick()
}

/** One animation loop for every meter on the page; it runs only while someone is subscribed. */
export function subscribeWaveformTicker(tick: () => void) {
  if (subscribers.size === 0) frame = requestAnimationFrame(onFrame)
  subscribers.add(tick)
  return () => {
    subscribers.delete(tick)
    if (subscribers.size === 0) cancelAnimationFrame(frame)
  }
}
