import { stopMediaStream } from '../audio/open-microphone'
import { describeFailure, ignoreFailure } from '../failures'
import type { PatientAudioInput } from '../patient-audio/inputs'
import { closeTranscriber, fetchTokenWithTimeout } from '../speech/connect'
import type { Transcriber } from '../speech/transcriber'
import { type Attempt, beginAttempt } from './attempt'
import type { Core } from './core'
import type { Microphone } from './microphone'
import { type CaptureResources, type CapturingState, hasLiveTranscriber, type StateOf } from './session-state'
import type { Sound } from './sound'
import type { SpeechLine } from './speech-line'

type Outcome = 'connected' | 'cancelled' | { failure: unknown; socketReached: boolean }

/** Opens and closes what a session captures with: microphone, remote party, speech service. */
export function createCapture(core: Core, line: SpeechLine, microphone: Microphone, sound: Sound) {
  const { platform } = core

  async function openCapture(flow: StateOf<'connecting'>, limitMs: number): Promise<Outcome> {
    const { flowId } = flow
    const attempt = beginAttempt(core, flowId)
    let socketReached = false
    try {
      const [stream, token] = await Promise.all([openMicrophone(attempt), fetchToken(flow)])
      attempt.stopIfStale()
      socketReached = token !== null
      const transcriber = token === null ? null : await connect(attempt, token, limitMs)
      attempt.stopIfStale()
      const resources = await listen(attempt, stream)
      attempt.handOver()
      if (transcriber) core.dispatch({ type: 'CONNECTED', flowId, resources: { ...resources, transcriber } })
      else core.dispatch({ type: 'CAPTURE_STARTED', flowId, resources })
      return 'connected'
    } catch (failure) {
      return attempt.isStale() ? 'cancelled' : { failure, socketReached }
    } finally {
      attempt.end()
    }
  }

  function openMicrophone(attempt: Attempt) {
    const opening = microphone.open(() => !attempt.isStale())
    attempt.opened(() => opening.then(stopMediaStream))
    return opening
  }

  /** Null when the session goes without a live transcript. */
  async function fetchToken({ getToken }: StateOf<'connecting'>) {
    const { recordAudio, isLivePreviewOver } = core.options
    if (recordAudio && isLivePreviewOver?.()) return null
    return fetchTokenWithTimeout(getToken, platform.clock).catch(recordWithoutPreview)
  }

  async function connect(attempt: Attempt, token: string, limitMs: number): Promise<Transcriber | null> {
    const transcriber = await line
      .connectTranscriber(token, limitMs, attempt.isStale)
      .catch(recordWithoutPreview)
    if (transcriber) attempt.opened(transcriber.close)
    return transcriber
  }

  function recordWithoutPreview(failure: unknown) {
    if (!core.options.recordAudio) throw failure
    console.warn('[tx] live preview could not connect, recording without it:', describeFailure(failure))
    return null
  }

  async function listen(attempt: Attempt, stream: MediaStream): Promise<CaptureResources> {
    const audioContext = platform.createAudioContext(stream)
    attempt.opened(() => audioContext.close())
    const chain = await microphone.listen(audioContext, stream)
    attempt.opened(chain.cleanup)
    const patient = await openPatientInput(audioContext)
    if (patient) attempt.opened(patient.stop)
    attempt.stopIfStale()
    sound.measure(chain)
    return {
      recordsAudio: core.options.recordAudio !== undefined,
      audioContext,
      stream,
      micCleanup: chain.cleanup,
      patientCleanup: patient ? sound.mixIn(patient) : () => {},
    }
  }

  async function openPatientInput(context: AudioContext): Promise<PatientAudioInput | null> {
    const { includeSystemAudio, patientAudio } = core.options
    if (!includeSystemAudio) return null
    const input = platform.createPatientInput(context, patientAudio?.meetingTabStream() ?? null)
    try {
      await input?.start()
      return input
    } catch (failure) {
      console.warn('[tx] patient audio capture failed, continuing mic-only:', describeFailure(failure))
      ignoreFailure(() => input?.stop())
      core.emit('systemAudioUnavailable', undefined)
      return null
    }
  }

  /** A graceful end waits for the last turn. */
  async function tearDown(state: CapturingState, graceful: boolean) {
    microphone.release()
    sound.measure(null)
    ignoreFailure(state.micCleanup)
    ignoreFailure(state.patientCleanup)
    stopMediaStream(state.stream)
    await Promise.allSettled([
      state.audioContext.close(),
      hasLiveTranscriber(state) && closeTranscriber(state.transcriber, graceful, platform.clock),
    ])
  }

  return { openCapture, tearDown }
}

export type Capture = ReturnType<typeof createCapture>
