import {
  getOperatingSystem,
  isAppleMobile,
  OPERATING_SYSTEM,
  type OperatingSystem,
} from '@/utils/client-environment'

export const BROWSER = {
  CHROME: 'chrome',
  EDGE: 'edge',
  FIREFOX: 'firefox',
  SAFARI: 'safari',
  OTHER: 'other',
} as const
export type Browser = (typeof BROWSER)[keyof typeof BROWSER]

/** Who refused: the site's own permission, the computer, or a prompt that was closed unanswered. */
export const MIC_PERMISSION_CAUSE = { SITE: 'site', SYSTEM: 'system', DISMISSED: 'dismissed' } as const
export type MicPermissionCause = (typeof MIC_PERMISSION_CAUSE)[keyof typeof MIC_PERMISSION_CAUSE]

export const MIC_PERMISSION_ACTION = { ELEMENT: 'element', RELOAD: 'reload', STEPS: 'steps' } as const
export type MicPermissionAction = (typeof MIC_PERMISSION_ACTION)[keyof typeof MIC_PERMISSION_ACTION]

export const MIC_PERMISSION_STEPS = {
  ADDRESS_BAR: 'addressBar',
  SAFARI: 'safari',
  FIREFOX: 'firefox',
  MACOS: 'macos',
  WINDOWS: 'windows',
} as const
export type MicPermissionSteps = (typeof MIC_PERMISSION_STEPS)[keyof typeof MIC_PERMISSION_STEPS]

export type MicPermissionGuidance = {
  action: MicPermissionAction
  steps: MicPermissionSteps | null
  /** Tell the user to look at the computer's own settings too. */
  checksComputer: boolean
  /** Offer a button to go on although no grant was noticed. */
  offersManualContinue: boolean
}

const BROWSER_MARKS: [mark: string, browser: Browser][] = [
  // Edge also names Chrome and Safari, Chrome also names Safari.
  ['Edg/', BROWSER.EDGE],
  ['Firefox/', BROWSER.FIREFOX],
  ['Chrome/', BROWSER.CHROME],
  ['Safari/', BROWSER.SAFARI],
]

export function detectBrowser(): Browser {
  const { userAgent } = navigator
  return BROWSER_MARKS.find(([mark]) => userAgent.includes(mark))?.[1] ?? BROWSER.OTHER
}

const isNotAllowedError = (error: unknown): error is DOMException =>
  error instanceof DOMException && error.name === 'NotAllowedError'

// Browsers tell the causes apart by nothing but the message.
const CAUSE_BY_MESSAGE: Record<string, MicPermissionCause> = {
  'Permission denied by system': MIC_PERMISSION_CAUSE.SYSTEM,
  'Permission dismissed': MIC_PERMISSION_CAUSE.DISMISSED,
}

export const micPermissionCause = (error: unknown): MicPermissionCause | null =>
  isNotAllowedError(error) ? (CAUSE_BY_MESSAGE[error.message] ?? MIC_PERMISSION_CAUSE.SITE) : null

type RefusalSetting = {
  cause: MicPermissionCause
  browser: Browser
  operatingSystem: OperatingSystem
  isAppleMobile: boolean
  hasMicrophoneElement: boolean
}

/** What helps after a refusal: the first rule that fits the browser, the computer and the cause. */
export function guidanceFor(setting: RefusalSetting): MicPermissionGuidance {
  const { ELEMENT, RELOAD, STEPS } = MIC_PERMISSION_ACTION
  const plain = { steps: null, checksComputer: false, offersManualContinue: false }
  if (setting.isAppleMobile) return { ...plain, action: RELOAD }

  const computerSteps =
    setting.cause === MIC_PERMISSION_CAUSE.SYSTEM && COMPUTER_STEPS[setting.operatingSystem]
  if (computerSteps) return { ...plain, action: STEPS, steps: computerSteps }

  const inBrowser = { ...plain, checksComputer: true }
  switch (setting.browser) {
    case BROWSER.CHROME:
    case BROWSER.EDGE:
      return setting.hasMicrophoneElement
        ? { ...inBrowser, action: ELEMENT }
        : { ...inBrowser, action: STEPS, steps: MIC_PERMISSION_STEPS.ADDRESS_BAR }
    case BROWSER.SAFARI:
      return { ...inBrowser, action: RELOAD, steps: MIC_PERMISSION_STEPS.SAFARI, offersManualContinue: true }
    case BROWSER.FIREFOX:
      return { ...inBrowser, action: RELOAD, steps: MIC_PERMISSION_STEPS.FIREFOX }
    case BROWSER.OTHER:
      return { ...inBrowser, action: RELOAD }
  }
}

const COMPUTER_STEPS: Partial<Record<OperatingSystem, MicPermissionSteps>> = {
  [OPERATING_SYSTEM.MACOS]: MIC_PERMISSION_STEPS.MACOS,
  [OPERATING_SYSTEM.WINDOWS]: MIC_PERMISSION_STEPS.WINDOWS,
}

export const getMicPermissionGuidance = (cause: MicPermissionCause) =>
  guidanceFor({
    cause,
    browser: detectBrowser(),
    operatingSystem: getOperatingSystem(),
    isAppleMobile: isAppleMobile(),
    hasMicrophoneElement: 'HTMLMicrophoneElement' in globalThis,
  })
