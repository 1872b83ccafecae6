import { hasLiveAudio, stopMediaStream } from '@/utils/media-stream'
import { classifyStartError, describeFailure, ignoreFailure } from '../failures'
import type { Core } from './core'
import type { Microphone } from './microphone'
import { createPatient } from './patient'
import type { Capture, SessionEvent } from './session-state'
import type { Sound } from './sound'
import type { SpeechLine } from './speech-line'

/** Opens and closes what a session captures with: microphone, remote party, speech service. */
export function createCapture(core: Core, line: SpeechLine, microphone: Microphone, sound: Sound) {
  const { platform } = core

  /** Opens everything or, when that fails or the signal ends it, nothing. */
  async function open(limitMs: number, signal: AbortSignal): Promise<SessionEvent> {
    const opened = createBundle(signal)
    let socketReached = false
    try {
      const [mic, token] = await Promise.all([openMicrophone(opened), fetchToken()])
      signal.throwIfAborted()
      socketReached = token !== null
      const transcriber =
        token === null ? null : await line.connect(token, limitMs, signal).catch(recordWithoutPreview)
      if (transcriber) opened.add(transcriber.close)
      const capture = await listen(mic, opened)
      signal.throwIfAborted()
      if (!hasLiveAudio(capture.stream)) throw new Error('The microphone was lost while connecting')
      opened.keep()
      return transcriber ? { type: 'CONNECTED', capture, transcriber } : { type: 'CAPTURE_STARTED', capture }
    } catch (failure) {
      opened.close()
      const error = classifyStartError(failure, { online: platform.isOnline(), socketReached })
      return { type: 'CONNECT_FAILED', error }
    }
  }

  async function openMicrophone(opened: Bundle) {
    const mic = await platform.openMicrophone()
    opened.add(() => stopMediaStream(mic.stream))
    return mic
  }

  /** Null when the session goes without a live transcript. */
  async function fetchToken() {
    const { recordAudio, isLivePreviewOver } = core.options
    if (recordAudio && isLivePreviewOver?.()) return null
    return line.fetchToken().catch(recordWithoutPreview)
  }

  function recordWithoutPreview(failure: unknown) {
    if (!core.options.recordAudio) throw failure
    console.warn('[tx] live preview could not connect, recording without it:', describeFailure(failure))
    return null
  }

  async function listen(mic: Awaited<ReturnType<typeof openMicrophone>>, opened: Bundle): Promise<Capture> {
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

  return { open, close, lastChunks: () => lastChunks }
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
