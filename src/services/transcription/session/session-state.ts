import { type EngineFailure, isMicError, ProviderError } from '../failures'
import type { StartOptions } from '../records'
import type { Transcriber } from '../speech/transcriber'

/** The whole life of one recording is one value, and this reducer alone decides how it changes. */

type GetToken = StartOptions['getToken']

/** What is open while audio is captured. */
export interface CaptureResources {
  /** The session's audio is also recorded, so it goes on without a live transcript. */
  recordsAudio: boolean
  audioContext: AudioContext
  stream: MediaStream
  micCleanup: () => void
  patientCleanup: () => void
}

type Flow = { getToken: GetToken; flowId: number }
type Capture = CaptureResources & { getToken: GetToken }
type LiveCapture = Capture & { transcriber: Transcriber }

/** What each state holds. */
interface StateData {
  idle: object
  connecting: Flow & { isReconnect: boolean }
  running: LiveCapture
  paused: LiveCapture
  /** The next connection is being prepared, because the token of this one runs out. */
  refreshing: LiveCapture & { flowId: number }
  /** The connection was lost; the audio waits for the next one. */
  reconnecting: Capture
  /** Recorded without a live transcript. */
  capturing: Capture
  capturingPaused: Capture
  /** Nothing is open any more; resuming connects anew. */
  pausedStale: { getToken: GetToken }
  /** The speech service refused although the network was there. */
  transcriptionUnavailable: { getToken: GetToken }
  /** The first start failed on the microphone. */
  error: { error: EngineFailure }
}

export type StateName = keyof StateData
export type StateOf<Name extends StateName> = { [Each in Name]: StateData[Each] & { name: Each } }[Name]
export type SessionState = StateOf<StateName>

export type SessionEvent =
  | (Flow & { type: 'START'; isReconnect: boolean })
  | { type: 'CONNECTED'; flowId: number; resources: CaptureResources & { transcriber: Transcriber } }
  | { type: 'CAPTURE_STARTED'; flowId: number; resources: CaptureResources }
  | { type: 'CONNECT_FAILED'; flowId: number; error: EngineFailure }
  | { type: 'STOP'; graceful: boolean }
  | { type: 'PAUSE' }
  | { type: 'RESUME'; flowId: number }
  | { type: 'MIC_SWAPPED'; stream: MediaStream; micCleanup: () => void }
  | { type: 'MIC_LOST' }
  | { type: 'CONNECTION_LOST' }
  | { type: 'SOCKET_CLOSED' }
  | { type: 'PREVIEW_ENDED' }
  | { type: 'TOKEN_REFRESH_NEEDED'; flowId: number }
  | { type: 'TOKEN_REFRESHED'; flowId: number; transcriber: Transcriber }
  | { type: 'TOKEN_REFRESH_FAILED'; flowId: number }
  | { type: 'RECONNECTED'; transcriber: Transcriber }
  | { type: 'PAUSE_TIMEOUT' }

/** Gives the very same state when it does not handle the event, and a new value whenever it does. */
export function transcriptionSessionReducer(state: SessionState, event: SessionEvent): SessionState {
  if (event.type === 'STOP') return state.name === 'idle' ? state : { name: 'idle' }
  if (event.type === 'MIC_SWAPPED') {
    const { stream, micCleanup } = event
    return isCapturingState(state) ? { ...state, stream, micCleanup } : state
  }
  switch (state.name) {
    case 'idle':
    case 'error':
      return event.type === 'START' ? connecting(event, event.isReconnect) : state
    case 'transcriptionUnavailable':
      if (event.type === 'START') return connecting(event, event.isReconnect)
      return event.type === 'RESUME' ? connecting({ ...state, flowId: event.flowId }, true) : state
    case 'pausedStale':
      return event.type === 'RESUME' ? connecting({ ...state, flowId: event.flowId }, true) : state
    case 'connecting':
      return afterConnecting(state, event)
    case 'running':
      return afterRunning(state, event)
    case 'paused':
      return afterPaused(state, event)
    case 'refreshing':
      return afterRefreshing(state, event)
    case 'reconnecting':
      if (event.type === 'RECONNECTED') return runningState({ ...state, transcriber: event.transcriber })
      return event.type === 'MIC_LOST' ? pausedStale(state) : state
    case 'capturing':
      if (event.type === 'PAUSE') return { ...state, name: 'capturingPaused' }
      return event.type === 'MIC_LOST' ? pausedStale(state) : state
    case 'capturingPaused':
      if (event.type === 'RESUME') return { ...state, name: 'capturing' }
      return event.type === 'MIC_LOST' || event.type === 'PAUSE_TIMEOUT' ? pausedStale(state) : state
    default:
      return state satisfies never
  }
}

function afterConnecting(state: StateOf<'connecting'>, event: SessionEvent): SessionState {
  if (!('flowId' in event) || event.flowId !== state.flowId) return state
  const { getToken, isReconnect } = state
  switch (event.type) {
    case 'CONNECTED':
      return runningState({ ...event.resources, getToken })
    case 'CAPTURE_STARTED':
      return { ...event.resources, name: 'capturing', getToken }
    case 'CONNECT_FAILED':
      if (event.error instanceof ProviderError) return { name: 'transcriptionUnavailable', getToken }
      if (isMicError(event.error) && !isReconnect) return { name: 'error', error: event.error }
      return pausedStale(state)
    default:
      return state
  }
}

function afterRunning(state: StateOf<'running'>, event: SessionEvent): SessionState {
  switch (event.type) {
    case 'PAUSE':
      return { ...state, name: 'paused' }
    case 'CONNECTION_LOST':
    case 'SOCKET_CLOSED':
      return connectionLostState(state)
    case 'PREVIEW_ENDED':
      return state.recordsAudio ? { ...captureOf(state), name: 'capturing' } : state
    case 'MIC_LOST':
      return pausedStale(state)
    case 'TOKEN_REFRESH_NEEDED':
      return { ...state, name: 'refreshing', flowId: event.flowId }
    default:
      return state
  }
}

function afterPaused(state: StateOf<'paused'>, event: SessionEvent): SessionState {
  switch (event.type) {
    case 'RESUME':
      return runningState(state)
    case 'SOCKET_CLOSED':
      return state.recordsAudio ? { ...captureOf(state), name: 'capturingPaused' } : pausedStale(state)
    case 'PAUSE_TIMEOUT':
    case 'MIC_LOST':
      return pausedStale(state)
    default:
      return state
  }
}

function afterRefreshing(state: StateOf<'refreshing'>, event: SessionEvent): SessionState {
  if (!('flowId' in event) || event.flowId !== state.flowId) return state
  if (event.type === 'TOKEN_REFRESHED') return runningState({ ...state, transcriber: event.transcriber })
  return event.type === 'TOKEN_REFRESH_FAILED' ? connectionLostState(state) : state
}

const connecting = ({ getToken, flowId }: Flow, isReconnect: boolean): SessionState => ({
  name: 'connecting',
  getToken,
  flowId,
  isReconnect,
})

const pausedStale = ({ getToken }: { getToken: GetToken }): SessionState => ({
  name: 'pausedStale',
  getToken,
})

const captureOf = (state: Capture): Capture => ({
  getToken: state.getToken,
  recordsAudio: state.recordsAudio,
  audioContext: state.audioContext,
  stream: state.stream,
  micCleanup: state.micCleanup,
  patientCleanup: state.patientCleanup,
})

const runningState = (state: LiveCapture): SessionState => ({
  ...captureOf(state),
  name: 'running',
  transcriber: state.transcriber,
})

const connectionLostState = (state: Capture): SessionState => ({
  ...captureOf(state),
  name: state.recordsAudio ? 'capturing' : 'reconnecting',
})

export type CapturingState = Extract<SessionState, CaptureResources>
type LiveState = Extract<SessionState, { transcriber: Transcriber }>

/** The microphone is open. */
export const isCapturingState = (state: SessionState): state is CapturingState => 'stream' in state

/** The microphone and a connection to the speech service are open. */
export const hasLiveTranscriber = (state: SessionState): state is LiveState => 'transcriber' in state
