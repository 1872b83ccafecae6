import { useSyncExternalStore } from 'react'

function subscribe(listener: () => void) {
  const subscription = new AbortController()
  for (const name of ['online', 'offline']) {
    window.addEventListener(name, listener, { signal: subscription.signal })
  }
  return () => subscription.abort()
}

/** What the browser says of its connection. */
export const useIsOnline = () => useSyncExternalStore(subscribe, () => navigator.onLine)
