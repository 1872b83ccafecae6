import type { DesktopBridge } from '@desktop/bridge'

declare global {
  interface Window {
    desktopBridge?: DesktopBridge
  }
}

/** The shell's object in a page of the desktop application; undefined in a browser. */
export const desktopBridge = (): DesktopBridge | undefined =>
  typeof window === 'undefined' ? undefined : window.desktopBridge
