type Listener<Detail> = (detail: Detail) => void

/** Listeners by event, called in the order in which they subscribed. One that throws does not stop the others. */
export function createEventList<Events extends object>() {
  type Name = keyof Events
  const listeners: { [Each in Name]?: readonly Listener<Events[Each]>[] } = {}
  const waiting: (() => void)[] = []
  let isHolding = false

  function tell<Each extends Name>(name: Each, detail: Events[Each]) {
    for (const listener of listeners[name] ?? []) {
      try {
        listener(detail)
      } catch {
        // A screen's fault must not cost the recording.
      }
    }
  }

  function on<Each extends Name>(name: Each, listener: Listener<Events[Each]>) {
    listeners[name] = [...(listeners[name] ?? []), listener]
    return () => {
      listeners[name] = listeners[name]?.filter((other) => other !== listener)
    }
  }

  function emit<Each extends Name>(name: Each, detail: Events[Each]) {
    if (isHolding) waiting.push(() => tell(name, detail))
    else tell(name, detail)
  }

  return {
    on,
    emit,

    /**
     * Tells only afterwards, in order, what is emitted while `change` runs: a listener may call the engine, and
     * must not meet it half way through a change.
     */
    hold(change: () => void) {
      if (isHolding) {
        change()
        return
      }
      isHolding = true
      try {
        change()
        for (let next = waiting.shift(); next; next = waiting.shift()) next()
      } finally {
        isHolding = false
      }
    },
  }
}
