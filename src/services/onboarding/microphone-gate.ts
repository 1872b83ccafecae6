import { useEffect, useEffectEvent, useState } from 'react'
import { MIC_PERMISSION_SOURCE } from '@/config/analytics/values'
import { desktopBridge } from '@/config/environment/desktop-bridge'
import { reportMicPermissionState } from '@/services/microphone'

/** What the operating system says of the application's microphone. */
export const MIC_PERMISSION_STATE = {
  NOT_DETERMINED: 'not-determined',
  GRANTED: 'granted',
  DENIED: 'denied',
  RESTRICTED: 'restricted',
} as const
export type MicPermissionState = (typeof MIC_PERMISSION_STATE)[keyof typeof MIC_PERMISSION_STATE]

/** No session can record in these. */
const MIC_GATE_STATES: readonly (MicPermissionState | null)[] = [
  MIC_PERMISSION_STATE.NOT_DETERMINED,
  MIC_PERMISSION_STATE.DENIED,
  MIC_PERMISSION_STATE.RESTRICTED,
]

/** Null for a word that the shell may learn some day, and when it doesn't answer. */
async function readShellState(): Promise<MicPermissionState | null> {
  const permissions = await desktopBridge()
    ?.checkPermissions()
    .catch(() => null)
  return Object.values(MIC_PERMISSION_STATE).find((state) => state === permissions?.microphone) ?? null
}

/** Asks now and whenever the window is looked at again; gives the function that ends it. */
function watchShellState(onChecked: (state: MicPermissionState | null) => void): () => void {
  const watch = new AbortController()
  const check = async () => {
    const state = await readShellState()
    if (!watch.signal.aborted) onChecked(state)
  }
  void check()
  window.addEventListener('focus', check, { signal: watch.signal })
  return () => watch.abort()
}

const report = (state: MicPermissionState | null) => {
  if (state) reportMicPermissionState(state, MIC_PERMISSION_SOURCE.DESKTOP_GATE)
}

/**
 * Watches the operating system's microphone permission. The gate opens when a check finds no grant, and stays open
 * through a later one, until it is closed: it then confirms the grant.
 */
export function useDesktopMicrophoneGate(enabled: boolean) {
  const [gate, setGate] = useState({ status: null as MicPermissionState | null, isOpen: false })

  // Without an answer the last one stands: a gate that has opened doesn't vanish before it is closed.
  const learn = (status: MicPermissionState | null) =>
    setGate((known) =>
      status ? { status, isOpen: known.isOpen || MIC_GATE_STATES.includes(status) } : known,
    )

  const onChecked = useEffectEvent((status: MicPermissionState | null) => {
    if (status === MIC_PERMISSION_STATE.GRANTED && MIC_GATE_STATES.includes(gate.status)) report(status)
    learn(status)
  })

  useEffect(() => (enabled ? watchShellState((status) => onChecked(status)) : undefined), [enabled])

  return {
    ...gate,
    request: async () => {
      await desktopBridge()
        ?.requestMicrophone()
        .catch(() => false)
      const status = await readShellState()
      report(status)
      learn(status)
    },
    close: () => setGate(({ status }) => ({ status, isOpen: false })),
    openSettings: () => desktopBridge()?.openSystemSettings('microphone'),
    relaunch: () => desktopBridge()?.relaunchApp(),
  }
}
