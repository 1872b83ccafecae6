import { create } from 'zustand'
import { INTERRUPTION_CATEGORY, type InterruptionCategory } from '@/services/visits/records'

/** What a clinician has to know who looks at another tab. */
export const TAB_SIGNAL = {
  microphoneInterruption: 'microphoneInterruption',
  networkInterruption: 'networkInterruption',
  serverInterruption: 'serverInterruption',
  recordingStopped: 'recordingStopped',
  patientAudioStopped: 'patientAudioStopped',
  notRecording: 'notRecording',
} as const
export type TabSignal = keyof typeof TAB_SIGNAL

export const TAB_SIGNAL_OF_CATEGORY: Record<InterruptionCategory, TabSignal> = {
  [INTERRUPTION_CATEGORY.MICROPHONE]: TAB_SIGNAL.microphoneInterruption,
  [INTERRUPTION_CATEGORY.NETWORK]: TAB_SIGNAL.networkInterruption,
  [INTERRUPTION_CATEGORY.SERVER]: TAB_SIGNAL.serverInterruption,
}

export const useTabSignalStore = create<{ signals: ReadonlySet<TabSignal> }>(() => ({ signals: new Set() }))

/** Does nothing while the page is looked at: there the screens say it. */
export function raiseTabSignal(signal: TabSignal) {
  if (document.visibilityState !== 'hidden') return
  useTabSignalStore.setState(({ signals }) => ({ signals: new Set([...signals, signal]) }))
}

export const hasTabSignal = (signal: TabSignal) => useTabSignalStore.getState().signals.has(signal)

export function clearTabSignal(signal: TabSignal) {
  if (!hasTabSignal(signal)) return
  useTabSignalStore.setState(({ signals }) => ({
    signals: new Set([...signals].filter((each) => each !== signal)),
  }))
}

export const clearTabSignals = () => useTabSignalStore.setState({ signals: new Set() })

export const useTabSignalSet = () => useTabSignalStore(({ signals }) => signals)
