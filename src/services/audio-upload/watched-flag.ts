/** A yes or no that others follow. They hear only of changes. */
export function createWatchedFlag(read: () => boolean) {
  const listeners = new Set<() => void>()
  let value = read()

  const subscribe = (listener: () => void) => {
    listeners.add(listener)
    return () => void listeners.delete(listener)
  }
  const update = () => {
    if (value === read()) return
    value = !value
    for (const listener of listeners) listener()
  }
  return { get: () => value, subscribe, update }
}
