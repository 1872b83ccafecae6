/** What hands the call's tab over, in this order. */
export const EXTENSION_INSTALL_STEP = {
  CONNECTED: 'connected',
  PINNED: 'pinned',
  CALL: 'call',
  CLICK: 'click',
} as const
export type ExtensionInstallStep = (typeof EXTENSION_INSTALL_STEP)[keyof typeof EXTENSION_INSTALL_STEP]

export type InstallStepStatus = 'done' | 'current' | 'upcoming'

interface Progress {
  isInstalled: boolean
  /** Null where the extension cannot tell. */
  pinned: boolean | null
  isCallDetected: boolean
}

/** The click is never done: with it, the session starts. */
export function buildInstallSteps({ isInstalled, pinned, isCallDetected }: Progress) {
  const isDone: Record<ExtensionInstallStep, boolean> = {
    connected: isInstalled,
    pinned: pinned !== false,
    call: isCallDetected,
    click: false,
  }
  const steps = Object.values(EXTENSION_INSTALL_STEP)
  const current = steps.find((step) => !isDone[step]) ?? EXTENSION_INSTALL_STEP.CLICK
  const statusOf = (step: ExtensionInstallStep): InstallStepStatus =>
    isDone[step] ? 'done' : step === current ? 'current' : 'upcoming'
  return { current, steps: steps.map((step) => ({ step, status: statusOf(step) })) }
}
