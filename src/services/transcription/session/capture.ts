import { hasLiveAudio, stopMediaStream } from '@/utils/media-stream'
import type { OpenMicrophone } from '../audio/open-microphone'
import { classifyStartError, ignoreFailure } from '../failures'
import type { Core } from './core'
import type { Microphone } from './microphone'
import { createPatient } from './patient'
import type { Capture, SessionEvent } from './session-state'
import type { Sound } from './sound'

/** Opens and closes what a session hears with: the microphone and the remote party. */
export function createCapture(core: Core, microphone: Microphone, sound: Sound) {
  const { platform } = core

  /** Opens everything or, when that fails or the signal ends it, nothing. */
  async function open(signal: AbortSignal): Promise<SessionEvent> {
    const opened = createBundle(signal)
    try {
      const mic = await platform.openMicrophone()
      opened.add(() => stopMediaStream(mic.stream))
      signal.throwIfAborted()
      const capture = await listen(mic, opened)
      signal.throwIfAborted()
      if (!hasLiveAudio(capture.stream)) throw new Error('The microphone was lost while it was opened')
      opened.keep()
      return { type: 'CAPTURE_STARTED', capture }
    } catch (failure) {
      opened.close()
      const error = classifyStartError(failure, { online: platform.isOnline(), socketReached: false })
      return { type: 'CONNECT_FAILED', error }
    }
  }

  async function listen(mic: OpenMicrophone, opened: Bundle): Promise<Capture> {
    const audioContext = platform.createAudioContext(mic.stream)
    opened.add(() => audioContext.close())
    const heard = await microphone.listen(audioContext, mic)
    opened.add(heard.micCleanup)
    return {
      ...heard,
      audioContext,
      patient: createPatient(core, sound, audioContext),
      recordsAudio: core.options.recordAudio !== undefined,
    }
  }

  let lastChunks: Promise<unknown> = Promise.resolve()

  /** The microphone is off at once. A graceful end still gets what it has heard by then. */
  async function close({ stream, micCleanup, patient, audioContext }: Capture, isGraceful: boolean) {
    stopMediaStream(stream)
    if (isGraceful) await (lastChunks = sound.lastChunks())
    ignoreFailure(micCleanup)
    ignoreFailure(patient.end)
    await audioContext.close().catch(() => {})
  }

  return { open, close, lastChunks: () => lastChunks, heardUntilNow: sound.lastChunks }
}

type Bundle = ReturnType<typeof createBundle>

/** Things that are kept or closed together, also what opens only after the rest was closed. */
function createBundle(signal: AbortSignal) {
  let closers: (() => unknown)[] = []
  let isClosed = false

  function close() {
    isClosed = true
    for (const closer of closers.toReversed()) ignoreFailure(closer)
    closers = []
  }
  signal.addEventListener('abort', close)
  return {
    add: (closer: () => unknown) => (isClosed ? ignoreFailure(closer) : void closers.push(closer)),
    keep: () => void (closers = []),
    close,
  }
}

export type CaptureTools = ReturnType<typeof createCapture>
