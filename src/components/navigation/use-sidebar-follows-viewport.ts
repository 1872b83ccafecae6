import { useEffect } from 'react'
import { useUiStore } from '@/services/layout'

/** Folds the sidebar away in a window narrower than the large breakpoint, and gives it back in a wider one. */
export function useSidebarFollowsViewport() {
  useEffect(() => {
    const { setSidebarViewportCollapsed } = useUiStore.getState()
    const breakpoint = getComputedStyle(document.documentElement).getPropertyValue('--breakpoint-lg')
    const narrow = window.matchMedia(`(width < ${breakpoint})`)
    const follow = () => setSidebarViewportCollapsed(narrow.matches)
    follow()
    narrow.addEventListener('change', follow)
    return () => narrow.removeEventListener('change', follow)
  }, [])
}
