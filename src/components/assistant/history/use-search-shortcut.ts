import { useEffect, useEffectEvent } from 'react'

/** Command or Control with K, anywhere in the window. */
export function useSearchShortcut(isAvailable: boolean, openSearch: () => void) {
  const open = useEffectEvent((event: KeyboardEvent) => {
    // The drawer of narrow screens shows the history a second time.
    if (event.defaultPrevented || event.key.toLowerCase() !== 'k' || !(event.metaKey || event.ctrlKey)) return
    event.preventDefault()
    openSearch()
  })
  useEffect(() => {
    if (!isAvailable) return undefined
    const listen = (event: KeyboardEvent) => open(event)
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  }, [isAvailable])
}
