import { type EngineFailure, isMicError, ProviderError } from '../failures'
import type { Transcriber } from '../speech/transcriber'
import type { Patient } from './patient'

/** The whole life of one recording is one value, and this table alone decides how it changes. */

/** What is open while audio is captured. */
export interface Capture {
  /** The session's audio is also recorded, so it goes on without a live transcript. */
  recordsAudio: boolean
  audioContext: AudioContext
  stream: MediaStream
  micCleanup: () => void
  patient: Patient
}

/** The clinician paused a session that waits for something: it will go on paused. */
type Waiting = { isPauseWanted: boolean }
type Captured = { capture: Capture }
type Live = Captured & { transcriber: Transcriber }

/** What each state holds. Whatever the next one does not hold any more is closed. */
interface StateData {
  idle: object
  /** The microphone is being opened. */
  connecting: Waiting & { isReconnect: boolean }
  /** It is open: what is said waits for the first connection. */
  awaitingLine: Captured & Waiting
  running: Live
  paused: Live
  /** The connection ends soon, or brings no words: the next one takes over as soon as it stands. */
  refreshing: Captured & Waiting
  /** The connection was lost; the audio waits for the next one. */
  reconnecting: Captured
  /** Recorded without a live transcript. */
  capturing: Captured
  capturingPaused: Captured
  /** Nothing is open any more; going on connects anew. */
  pausedStale: Waiting
  /** The speech service refused although the network was there. */
  transcriptionUnavailable: object
  /**
   * Nothing more is heard, but some audio still waits for its words: the session ends, is paused without a connection, or
   * has not gone on since its page was reloaded.
   */
  ending: { transcriber?: Transcriber; isRefused?: boolean; isPause?: boolean; isCatchingUp?: boolean }
  /** The first start failed on the microphone. */
  error: { error: EngineFailure }
}

interface EventData {
  START: { isReconnect: boolean; isWithoutMicrophone?: boolean }
  CAPTURE_STARTED: Captured
  CONNECTED: { transcriber: Transcriber }
  CONNECT_FAILED: { error: EngineFailure }
  PAUSE: object
  RESUME: object
  PAUSE_TIMEOUT: object
  MIC_SWAPPED: Pick<Capture, 'stream' | 'micCleanup'>
  MIC_LOST: object
  CONNECTION_LOST: object
  SOCKET_CLOSED: object
  ONLINE: object
  RECONNECTED: { transcriber: Transcriber }
  PREVIEW_ENDED: object
  TOKEN_REFRESH_NEEDED: object
  TOKEN_REFRESHED: { transcriber: Transcriber }
  TOKEN_REFRESH_FAILED: object
  /** The clinician ends the session. */
  END: object
  /** Nothing waits for its words any more. */
  ALL_TOLD: object
  /** The last words could not be had in time, or nobody waits for them. Their audio is kept, should the session go on. */
  END_TIMEOUT: object
  /** Nobody waits for anything any more. */
  STOP: object
}

export type StateName = keyof StateData
export type StateOf<Name extends StateName> = { [Each in Name]: StateData[Each] & { name: Each } }[Name]
export type SessionState = StateOf<StateName>

export type EventType = keyof EventData
type EventOf<Type extends EventType> = { [Each in Type]: EventData[Each] & { type: Each } }[Type]
export type SessionEvent = EventOf<EventType>

type Changes<State> = { [Type in EventType]?: (state: State, event: EventOf<Type>) => SessionState }
type Transitions = { [Name in StateName]: Changes<StateOf<Name>> }

const begin = (_: SessionState, { isReconnect, isWithoutMicrophone }: EventOf<'START'>): SessionState =>
  isWithoutMicrophone
    ? { name: 'ending', isCatchingUp: true }
    : { name: 'connecting', isReconnect, isPauseWanted: false }
const connectAgain = () => begin({ name: 'idle' }, { type: 'START', isReconnect: true })
const stop = (): SessionState => ({ name: 'idle' })
const end = (): SessionState => ({ name: 'ending' })
const endLive = ({ transcriber }: Live): SessionState => ({ name: 'ending', transcriber })

const wantPause = <State extends Waiting>(state: State) => ({ ...state, isPauseWanted: true })
const wantRecording = <State extends Waiting>(state: State) => ({ ...state, isPauseWanted: false })

const loseMicrophone = ({ isPauseWanted }: Waiting): SessionState => ({ name: 'pausedStale', isPauseWanted })
const giveUp = (): SessionState => ({ name: 'pausedStale', isPauseWanted: false })
const stayPaused = (): SessionState => ({ name: 'pausedStale', isPauseWanted: true })

const connected = (
  { capture, isPauseWanted = false }: Captured & Partial<Waiting>,
  { transcriber }: Pick<Live, 'transcriber'>,
): SessionState => ({ name: isPauseWanted ? 'paused' : 'running', capture, transcriber })
const tryAtOnce = (state: StateOf<'reconnecting'>): SessionState => ({ ...state })

const captureOnly = ({ capture, isPauseWanted = false }: Captured & Partial<Waiting>): SessionState => ({
  name: isPauseWanted ? 'capturingPaused' : 'capturing',
  capture,
})

/** During a pause the microphone doesn't wait for a connection: that may take hours. */
const pauseWithoutLine = (): SessionState => ({ name: 'ending', isPause: true })

function loseConnection(state: Captured & Partial<Waiting>): SessionState {
  if (state.capture.recordsAudio) return captureOnly(state)
  return state.isPauseWanted ? pauseWithoutLine() : { name: 'reconnecting', capture: state.capture }
}

const swapMicrophone = <State extends Captured>(
  state: State,
  { stream, micCleanup }: EventOf<'MIC_SWAPPED'>,
) => ({
  ...state,
  capture: { ...state.capture, stream, micCleanup },
})

function openingFailed(state: StateOf<'connecting'>, { error }: EventOf<'CONNECT_FAILED'>): SessionState {
  if (isMicError(error) && !state.isReconnect) return { name: 'error', error }
  return { name: 'pausedStale', isPauseWanted: state.isPauseWanted }
}

/** Somebody talks already, so the microphone stays on, unless the service itself refuses. */
const lineFailed = (state: StateOf<'awaitingLine'>, { error }: EventOf<'CONNECT_FAILED'>): SessionState =>
  error instanceof ProviderError ? { name: 'transcriptionUnavailable' } : loseConnection(state)

const anyTime = { END: end, STOP: stop }
const whileCapturing = { ...anyTime, MIC_SWAPPED: swapMicrophone }

/** From each state, what becomes of an event. Whatever is not listed changes nothing. */
const TRANSITIONS: Transitions = {
  idle: { START: begin },
  connecting: {
    ...anyTime,
    CAPTURE_STARTED: ({ isPauseWanted }, { capture }) => ({ name: 'awaitingLine', capture, isPauseWanted }),
    CONNECT_FAILED: openingFailed,
    PAUSE: wantPause,
    RESUME: wantRecording,
  },
  awaitingLine: {
    ...whileCapturing,
    CONNECTED: connected,
    PREVIEW_ENDED: captureOnly,
    CONNECT_FAILED: lineFailed,
    CONNECTION_LOST: loseConnection,
    PAUSE: wantPause,
    RESUME: wantRecording,
    MIC_LOST: loseMicrophone,
  },
  running: {
    ...whileCapturing,
    PAUSE: (state) => ({ ...state, name: 'paused' }),
    CONNECTION_LOST: loseConnection,
    SOCKET_CLOSED: loseConnection,
    PREVIEW_ENDED: (state) => (state.capture.recordsAudio ? captureOnly(state) : state),
    TOKEN_REFRESH_NEEDED: ({ capture }) => ({ name: 'refreshing', capture, isPauseWanted: false }),
    MIC_LOST: giveUp,
    END: endLive,
  },
  paused: {
    ...whileCapturing,
    RESUME: (state) => ({ ...state, name: 'running' }),
    SOCKET_CLOSED: (state) => loseConnection({ ...state, isPauseWanted: true }),
    PAUSE_TIMEOUT: stayPaused,
    MIC_LOST: stayPaused,
    END: endLive,
  },
  refreshing: {
    ...whileCapturing,
    TOKEN_REFRESHED: connected,
    TOKEN_REFRESH_FAILED: loseConnection,
    PAUSE: wantPause,
    RESUME: wantRecording,
    MIC_LOST: loseMicrophone,
  },
  reconnecting: {
    ...whileCapturing,
    RECONNECTED: connected,
    ONLINE: tryAtOnce,
    RESUME: tryAtOnce,
    PAUSE: pauseWithoutLine,
    MIC_LOST: giveUp,
  },
  capturing: {
    ...whileCapturing,
    PAUSE: (state) => ({ ...state, name: 'capturingPaused' }),
    MIC_LOST: giveUp,
  },
  capturingPaused: {
    ...whileCapturing,
    RESUME: (state) => ({ ...state, name: 'capturing' }),
    PAUSE_TIMEOUT: stayPaused,
    MIC_LOST: stayPaused,
  },
  pausedStale: {
    ...anyTime,
    RESUME: connectAgain,
    ONLINE: (state) => (state.isPauseWanted ? state : connectAgain()),
  },
  transcriptionUnavailable: {
    ...anyTime,
    START: begin,
    RESUME: connectAgain,
    END: () => ({ name: 'ending', isRefused: true }),
  },
  ending: {
    START: (state, event) => (state.isCatchingUp ? begin(state, event) : state),
    RECONNECTED: (state, { transcriber }) => ({ ...state, transcriber }),
    SOCKET_CLOSED: (state) => ({ ...state, transcriber: undefined }),
    ONLINE: (state) => ({ ...state }),
    RESUME: connectAgain,
    END: (state) =>
      state.isPause || state.isCatchingUp ? { ...state, isPause: false, isCatchingUp: false } : state,
    ALL_TOLD: ({ isPause }) => (isPause ? stayPaused() : stop()),
    END_TIMEOUT: stayPaused,
    STOP: stop,
  },
  error: { START: begin, END: stop, STOP: stop },
}

/** The network is back, or the user asks to go on: nobody waits for the next attempt. */
export const isHurrying = ({ type }: SessionEvent) => type === 'ONLINE' || type === 'RESUME'

/** Gives the very same state when it does not handle the event, and a new value whenever it does. */
export const transcriptionSessionReducer = <Name extends StateName>(
  state: SessionState & StateOf<Name> & { name: Name },
  event: SessionEvent,
): SessionState => change<StateOf<Name>, EventType>(TRANSITIONS[state.name], state, event) ?? state

const change = <State, Type extends EventType>(
  changes: Changes<State>,
  state: State,
  event: EventOf<Type> & { type: Type },
) => changes[event.type]?.(state, event)
