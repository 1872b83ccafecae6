type Listener = (isSignedIn: boolean) => void

/** Whether anyone is signed in, as the whole shell sees it. Until a page says otherwise, a kept token tells. */
export function createSignedInState(hasStoredToken: () => boolean) {
  let isSignedIn: boolean | undefined
  const listeners = new Set<Listener>()

  return {
    getAuthState: (): boolean => (isSignedIn ??= hasStoredToken()),

    setAuthState: (next: boolean) => {
      if (next === isSignedIn) return
      isSignedIn = next
      for (const listener of listeners) listener(next)
    },

    subscribeToAuthState: (listener: Listener): (() => void) => {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}
