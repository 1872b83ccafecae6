import { create } from 'zustand'
import type { CallPlatform } from '../types'

/** While the page waits for the clinician to hand over the call's tab. */
interface AwaitedCall {
  /** Whether the extension sees a call; null before it has said so. */
  isDetected: boolean | null
  platform: CallPlatform | null
  /** When the clinician last clicked on the extension in the call's tab. */
  readyAt: number | null
}

const useAwaitedCall = create<AwaitedCall>(() => ({ isDetected: null, platform: null, readyAt: null }))

export const useAwaitingCallDetected = () => useAwaitedCall((call) => call.isDetected)
export const useAwaitingCallPlatform = () => useAwaitedCall((call) => call.platform)
export const useCallTabReadyAt = () => useAwaitedCall((call) => call.readyAt)

export const setAwaitingCallState = (isDetected: boolean, platform: CallPlatform | null = null) =>
  useAwaitedCall.setState({ isDetected, platform })
export const markCallTabReady = () => useAwaitedCall.setState({ readyAt: Date.now() })
