import { hasLiveAudio } from './audio/open-microphone'
import { pause } from './clock'
import { createEventList } from './event-list'
import type { EnginePlatform } from './platform'
import type { EngineEvents, SessionOptions, StartOptions, StopOptions, TranscriptionEngine } from './records'
import { createCapture } from './session/capture'
import type { Core } from './session/core'
import { createFinalReplay } from './session/final-replay'
import { createMicrophone } from './session/microphone'
import { createReconnection } from './session/reconnection'
import {
  hasLiveTranscriber,
  isCapturingState,
  type SessionEvent,
  type SessionState,
  transcriptionSessionReducer,
} from './session/session-state'
import { toPublicStatus } from './session/session-status'
import { createSilenceAlarm } from './session/silence-alarm'
import { createSound } from './session/sound'
import { createSpeechLine } from './session/speech-line'
import { createTransitionEffects } from './session/transition-effects'
import {
  createReconnectBacklog,
  MAX_BUFFERED_AUDIO_MS,
  MAX_REPLAY_SILENCE_MS,
} from './speech/reconnect-backlog'

const RESUME_AUDIO_WAIT_MS = 1_000

/**
 * Records one session at a time: microphone and remote party become one stream of PCM, which goes to the speech
 * service and, for some sessions, to a recorder. The order is part of the contract:
 *
 * 1. An event that the state does not handle changes nothing at all.
 * 2. Otherwise the next state stands first. Then what only the old one needed is closed, and what the new one
 *    needs is started. Nothing waits.
 * 3. Then the listeners are told: `turn` of a connection that ended, what the transition reports (`interrupted`,
 *    `reconnected`, `error`, …), `statusChange`, `livePreview`. What a listener asks of the engine comes after.
 * 4. Last comes what the old state could not take: a pause, then a lost microphone.
 */
export function createTranscriptionEngine(platform: EnginePlatform): TranscriptionEngine {
  const events = createEventList<EngineEvents>()
  let state: SessionState = { name: 'idle' }
  let options: SessionOptions = {}
  let flowId = 0
  let isPauseWanted = false

  const core: Core = {
    platform,
    dispatch,
    emit: events.emit,
    get state() {
      return state
    },
    get options() {
      return options
    },
  }
  const nextFlowId = () => (flowId += 1)
  const backlog = createReconnectBacklog(MAX_BUFFERED_AUDIO_MS, MAX_REPLAY_SILENCE_MS)
  const line = createSpeechLine(core)
  const alarm = createSilenceAlarm(core)
  const sound = createSound(core, backlog, alarm)
  const finalReplay = createFinalReplay(core, line, backlog)
  const microphone = createMicrophone(core, sound, alarm, (...chunk) => {
    if (!isPauseWanted && !finalReplay.isUnderWay()) sound.handleAudioChunk(...chunk)
  })
  const capture = createCapture(core, line, microphone, sound)
  const reconnection = createReconnection(core, line)
  const effects = createTransitionEffects(core, { alarm, backlog, capture, line, nextFlowId, reconnection })

  function dispatch(event: SessionEvent) {
    const previous = state
    const next = transcriptionSessionReducer(previous, event)
    if (next === previous) return false
    events.hold(() => {
      state = next
      effects.run(previous, next, event)
      const status = toPublicStatus(next)
      if (status !== toPublicStatus(previous)) core.emit('statusChange', status)
      if (isCapturingState(next) && next.recordsAudio) core.emit('livePreview', hasLiveTranscriber(next))
      if (isCapturingState(next) && next.name !== 'refreshing') catchUp()
    })
    return true
  }

  function catchUp() {
    if (finalReplay.isUnderWay()) {
      microphone.switchOff()
      return
    }
    if (isPauseWanted && dispatch({ type: 'PAUSE' })) isPauseWanted = false
    microphone.catchUp()
  }

  function start(given: StartOptions) {
    const { getToken, recovering = false, earlierAudio = [], ...sessionOptions } = given
    const event: SessionEvent = { type: 'START', getToken, flowId: nextFlowId(), isReconnect: recovering }
    if (transcriptionSessionReducer(state, event) === state) return
    options = sessionOptions
    isPauseWanted = false
    if (!recovering) backlog.clear()
    backlog.putFirst(earlierAudio)
    line.beginSession(recovering)
    alarm.beginSession()
    dispatch(event)
  }

  async function stop({ dropBacklog = false }: StopOptions = {}) {
    const { patientAudio } = options
    const session = line.sessionGeneration()
    isPauseWanted = false
    if (dropBacklog) {
      backlog.clear()
      finalReplay.endWait()
    } else if (!backlog.isEmpty()) {
      microphone.switchOff()
      if ((await finalReplay.run()) === 'calledOff') return
    }
    dispatch({ type: 'STOP', graceful: !dropBacklog })
    await effects.teardown()
    if (session !== line.sessionGeneration()) return
    patientAudio?.release()
    options = { ...options, patientAudio: undefined }
  }

  function pauseSession() {
    if (dispatch({ type: 'PAUSE' })) return
    isPauseWanted =
      state.name === 'connecting' || state.name === 'refreshing' || state.name === 'reconnecting'
  }

  function resume() {
    isPauseWanted = false
    finalReplay.callOff()
    microphone.switchOn()
    if (state.name === 'reconnecting') reconnection.tryToReconnect({ supersede: true })
    else dispatch({ type: 'RESUME', flowId: nextFlowId() })
  }

  async function resumeAudio() {
    if (state.name !== 'running' && state.name !== 'capturing') return false
    const { audioContext, stream } = state
    if (audioContext.state === 'suspended') {
      const resuming = audioContext.resume().catch(() => {})
      await Promise.race([resuming, pause(platform.clock, RESUME_AUDIO_WAIT_MS)])
    }
    return audioContext.state === 'running' && hasLiveAudio(stream)
  }

  function untranscribedAudio() {
    if (isCapturingState(state) && state.recordsAudio) return []
    const unheard = hasLiveTranscriber(state) ? state.transcriber.unheardAudio() : []
    return [...unheard, ...backlog.chunks()]
  }

  const unsubscribe = platform.onConnectivityChange(() => {
    if (!platform.isOnline()) {
      dispatch({ type: 'CONNECTION_LOST' })
      return
    }
    reconnection.tryToReconnect()
    finalReplay.endWait()
  })

  return {
    start,
    stop,
    pause: pauseSession,
    resume,
    resumeAudio,
    on: events.on,
    untranscribedAudio,
    getStatus: () => toPublicStatus(state),
    isRecordingWithoutPreview: () =>
      isCapturingState(state) && state.recordsAudio && !hasLiveTranscriber(state),
    getMicSource: microphone.source,
    getMicDeviceId: () =>
      isCapturingState(state) ? state.stream.getAudioTracks()[0]?.getSettings().deviceId : undefined,
    isMicUnavailable: microphone.isUnavailable,
    dispose() {
      unsubscribe()
      return stop({ dropBacklog: true })
    },
  }
}
