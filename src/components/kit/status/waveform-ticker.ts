const TICK_INTERVAL_MS = 45

const subscribers = new Set<() => void>()
let frame = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** Frames between two ticks are not asked for: each would cost the page its whole drawing routine. */
function onFrame() {
  for (const tick of subscribers) tick()
  timer = setTimeout(requestFrame, TICK_INTERVAL_MS)
}

function requestFrame() {
  frame = requestAnimationFrame(onFrame)
}

/** One animation loop for every meter on the page; it runs only while someone is subscribed. */
export function subscribeWaveformTicker(tick: () => void) {
  if (subscribers.size === 0) requestFrame()
  subscribers.add(tick)
  return () => {
    subscribers.delete(tick)
    if (subscribers.size > 0) return
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }
}
