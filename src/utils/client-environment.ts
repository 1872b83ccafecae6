/** Where the page runs: desktop application or browser, which window of it, on which system. */

/** The desktop shell sets these before the page's own code runs. */
declare global {
  interface Window {
    IS_DESKTOP_APP?: boolean
    PLATFORM?: 'darwin' | 'win32' | 'linux'
  }
}

export const OPERATING_SYSTEM = {
  MACOS: 'macos',
  WINDOWS: 'windows',
  LINUX: 'linux',
  OTHER: 'other',
} as const
export type OperatingSystem = (typeof OPERATING_SYSTEM)[keyof typeof OPERATING_SYSTEM]

/** The systems that the desktop application is offered for. */
export const DESKTOP_OS = { MAC: 'mac', WINDOWS: 'windows' } as const
export type DesktopOs = (typeof DESKTOP_OS)[keyof typeof DESKTOP_OS]

export type ClientType = 'desktop' | 'web'

const page = typeof window === 'undefined' ? undefined : window

export const IS_DESKTOP_APP = page?.IS_DESKTOP_APP === true

/** The shell's operating system; undefined in a browser. */
export const PLATFORM = page?.PLATFORM

/** On a Mac the shell's window has no title bar of its own. */
export const isDesktopMac = IS_DESKTOP_APP && PLATFORM === 'darwin'

export const isDesktopWindows = IS_DESKTOP_APP && PLATFORM === 'win32'

export const getClientType = (): ClientType => (IS_DESKTOP_APP ? 'desktop' : 'web')

const userAgentHas = (...words: string[]) =>
  words.some((word) => globalThis.navigator?.userAgent.includes(word))

const hasTouchPoints = (moreThan: number) => (globalThis.navigator?.maxTouchPoints ?? 0) > moreThan

export const getDesktopOs = (): DesktopOs => (userAgentHas('Windows') ? DESKTOP_OS.WINDOWS : DESKTOP_OS.MAC)

/** An iPad presents itself as a Mac, but no Mac has touch points. */
export const isAppleMobile = () =>
  userAgentHas('iPhone', 'iPad', 'iPod') || (userAgentHas('Macintosh') && hasTouchPoints(1))

export const isMobileDevice = () => userAgentHas('Android') || isAppleMobile()

export function getOperatingSystem(): OperatingSystem {
  if (userAgentHas('Windows')) return OPERATING_SYSTEM.WINDOWS
  if (isMobileDevice() || userAgentHas('CrOS')) return OPERATING_SYSTEM.OTHER
  if (userAgentHas('Macintosh', 'Mac OS X')) return OPERATING_SYSTEM.MACOS
  return userAgentHas('Linux') ? OPERATING_SYSTEM.LINUX : OPERATING_SYSTEM.OTHER
}

export const isDesktopOs = () => {
  const system = getOperatingSystem()
  return system === OPERATING_SYSTEM.MACOS || system === OPERATING_SYSTEM.WINDOWS
}

export const hasCoarsePointer = () =>
  hasTouchPoints(0) && (page?.matchMedia?.('(pointer: coarse)').matches ?? false)

export const isMobileWeb = () => isMobileDevice() || userAgentHas('CrOS') || hasCoarsePointer()

const pageQuery = () => new URLSearchParams(page?.location.search)

/** The desktop application's small windows over other programs, by the query key that the shell opens them with. */
const OVERLAY_WINDOWS = ['toast', 'dictate', 'widget'] as const
export type OverlayWindow = (typeof OVERLAY_WINDOWS)[number]

export const getOverlayWindow = () => OVERLAY_WINDOWS.find((key) => pageQuery().has(key))

/** Such a window renders a screen of its own. */
export const isAuxRenderer = () => getOverlayWindow() !== undefined

export const isWidgetWindow = () => pageQuery().has('widget')
