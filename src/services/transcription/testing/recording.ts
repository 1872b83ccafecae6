import { createTranscriptionEngine } from '../engine'
import type { EnginePlatform } from '../platform'
import type { EngineEvents, StartOptions } from '../records'
import { FakeClock } from '@/config/testing/fake-clock'
import { FakeMicrophone } from './fake-microphone'
import { FakePatient } from './fake-patient'
import { FakeSpeechService } from './fake-speech-service'
import { standIn } from '@/config/testing/stand-in'

const TOLD_EVENTS = [
  'turn',
  'statusChange',
  'error',
  'interrupted',
  'reconnected',
  'systemAudioUnavailable',
  'noAudio',
  'transcriptionUnavailable',
  'micSwapped',
  'micLost',
  'livePreview',
  'slept',
] satisfies (keyof EngineEvents)[]

/** An engine with a clock, a microphone, a network and a speech service that do what the test says. */
export function createRecording() {
  const clock = new FakeClock()
  const microphone = new FakeMicrophone()
  const patient = new FakePatient(microphone)
  const service = new FakeSpeechService()
  const network = new EventTarget()
  let isOnline = true
  let isSafari = false
  const tokenRequestsAt: number[] = []
  const refreshFailures: unknown[] = []

  const platform: EnginePlatform = {
    clock,
    isOnline: () => isOnline,
    onConnectivityChange(listener) {
      network.addEventListener('change', listener)
      return () => network.removeEventListener('change', listener)
    },
    openSocket: service.openSocket,
    openMicrophone: () => microphone.open(),
    createAudioContext: () => standIn<AudioContext>({ close: () => Promise.resolve(), state: 'running' }),
    createMicChain: (...chain) => microphone.createMicChain(...chain),
    createPatientInput: patient.createInput,
    get isSafari() {
      return isSafari
    },
    reportTokenRefreshFailure: (failure) => void refreshFailures.push(failure),
  }
  const engine = createTranscriptionEngine(platform)
  const told: unknown[] = []
  for (const name of TOLD_EVENTS) {
    engine.on(name, (detail) => void told.push(detail === undefined ? name : [name, readable(detail)]))
  }

  function goOnline(online: boolean) {
    isOnline = online
    network.dispatchEvent(new Event('change'))
  }

  async function start(options: Partial<StartOptions> = {}) {
    engine.start({ getToken, ...options })
    await clock.advance(0)
  }

  async function getToken() {
    tokenRequestsAt.push(clock.now())
    if (!isOnline) throw new Error('Network Error')
    return 'token'
  }

  return {
    clock,
    engine,
    microphone,
    patient,
    service,
    tokenRequestsAt,
    refreshFailures,
    /** What listeners were told since the last look. */
    news: () => told.splice(0),
    useSafari() {
      isSafari = true
    },
    goOnline,
    start,
  }
}

/** A turn as its text, with "…" while it goes on. */
function readable(detail: EngineEvents[keyof EngineEvents]) {
  if (typeof detail !== 'object' || !('text' in detail)) return detail
  return detail.kind === 'final' ? detail.text : `${detail.text}…`
}
