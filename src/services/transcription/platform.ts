import { desktopBridge } from '@/config/environment/desktop-bridge'
import { reportTokenRefreshFailure } from '@/config/monitoring/error-reports'
import { BROWSER, detectBrowser } from '@/services/microphone'
import { isDesktopWindows } from '@/utils/client-environment'
import { systemClock, type Clock } from '@/utils/waiting'
import { createMicChain, type MicChain, type OnMicChunk } from './audio/mic-chain'
import { type OpenMicrophone, openMicrophone } from './audio/open-microphone'
import {
  connectStream,
  createMacSystemAudioSource,
  openDisplayLoopback,
  type PatientAudioInput,
} from './patient-audio/inputs'
import type { SpeechSocket } from './speech/transcriber'

/** Everything outside that the engine touches. */
export interface EnginePlatform {
  clock: Clock
  isOnline: () => boolean
  /** Gives the function that unsubscribes. */
  onConnectivityChange(listener: () => void): () => void
  openSocket: (address: string) => SpeechSocket
  openMicrophone: () => Promise<OpenMicrophone>
  createAudioContext(microphone: MediaStream): AudioContext
  createMicChain(context: AudioContext, microphone: MediaStream, onChunk: OnMicChunk): Promise<MicChain>
  /** Null where the remote party cannot be heard. */
  createPatientInput(context: AudioContext, meetingTab: MediaStream | null): PatientAudioInput | null
  /** Safari gives a microphone to one tab at a time and mutes it in the others. */
  readonly isSafari: boolean
  reportTokenRefreshFailure: (failure: unknown) => void
}

export const browserPlatform: EnginePlatform = {
  clock: systemClock,
  isOnline: () => navigator.onLine,
  onConnectivityChange(listener) {
    const subscription = new AbortController()
    for (const name of ['online', 'offline']) {
      globalThis.addEventListener?.(name, listener, { signal: subscription.signal })
    }
    return () => subscription.abort()
  },
  openSocket: (address) => new WebSocket(address),
  openMicrophone,
  // Some browsers only connect a stream to a context that runs at the stream's own rate. Some say 0 for one they don't know.
  createAudioContext: (microphone) =>
    new AudioContext({ sampleRate: microphone.getAudioTracks()[0]?.getSettings().sampleRate || undefined }),
  createMicChain,
  createPatientInput(context, meetingTab) {
    if (meetingTab) return connectStream(context, meetingTab)
    if (!desktopBridge()) return null
    return isDesktopWindows ? openDisplayLoopback(context) : createMacSystemAudioSource()
  },
  get isSafari() {
    return detectBrowser() === BROWSER.SAFARI
  },
  reportTokenRefreshFailure,
}
