import { isDesktopMac } from '@/utils/client-environment'

/** The desktop application's windows have no title bar on macOS: this strip moves them instead. */
export function DesktopDragRegion() {
  if (!isDesktopMac) return null
  return <div aria-hidden className="fixed inset-x-0 top-0 z-50 h-10 [-webkit-app-region:drag]" />
}
