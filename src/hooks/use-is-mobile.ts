import { useSyncExternalStore } from 'react'

const mobile = typeof window === 'undefined' ? null : window.matchMedia('(width < 48rem)')

function subscribe(listener: () => void) {
  mobile?.addEventListener('change', listener)
  return () => mobile?.removeEventListener('change', listener)
}

/** Whether the window is narrower than the medium breakpoint at this moment. */
export const isMobileViewport = () => mobile?.matches ?? false

/** The same, followed while the window changes. */
export const useIsMobile = () => useSyncExternalStore(subscribe, isMobileViewport)
