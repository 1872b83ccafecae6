import { useEffect, useEffectEvent, type RefObject } from 'react'
import { desktopBridge } from '@/config/environment/desktop-bridge'

/** The shell hides the window while there is nothing in it. Gives the report for changes that keep the size. */
export function useHeightReport(list: RefObject<HTMLElement | null>, isEmpty: boolean) {
  const report = () => {
    const height = isEmpty ? 0 : (list.current?.getBoundingClientRect().height ?? 0)
    desktopBridge()?.toastResize(Math.ceil(height))
  }
  const onResize = useEffectEvent(report)
  useEffect(() => {
    if (!list.current) return undefined
    const sizes = new ResizeObserver(() => onResize())
    sizes.observe(list.current)
    return () => sizes.disconnect()
  }, [list])
  return report
}
