export { getDesktopScheme } from './desktop-scheme'
export { openDesktopApp } from './open-desktop-app'
export { startDesktopDownload } from './start-desktop-download'
export { useDesktopClaims } from './desktop-claims'
