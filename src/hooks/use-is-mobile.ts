import { useSyncExternalStore } from 'react'

const mobile = typeof window === 'undefined' ? null : window.matchMedia('(width < 48rem)')

function subscribe(listener: () => void) {
  mobile?.addEventListener('change', listener)
  return () => mobile?.removeEventListener('change', listener)
}

/** True while the window is narrower than the medium breakpoint. */
export function useIsMobile() {
  return useSyncExternalStore(subscribe, () => mobile?.matches ?? false)
}
