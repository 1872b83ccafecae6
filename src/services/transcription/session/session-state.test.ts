import { expect, test } from 'vitest'
import { MIC_ERROR_CODE, type MicError, providerError } from '../failures'
import type { Transcriber } from '../speech/transcriber'
import { standIn } from '@/config/testing/stand-in'
import {
  type Capture,
  type SessionEvent,
  type SessionState,
  type StateName,
  transcriptionSessionReducer,
} from './session-state'
import { interruptionReasonOf, isInterruptionTransition, toPublicStatus } from './session-status'

const transcriber = standIn<Transcriber>({ opened: 'old' })
const nextTranscriber = standIn<Transcriber>({ opened: 'next' })
const stream = standIn<MediaStream>({ id: 'next' })
const micCleanup = () => {}
const micError: MicError = { kind: 'mic', code: MIC_ERROR_CODE.NO_DEVICE, cause: null }

function statesOf(recordsAudio: boolean): { [Name in StateName]: Extract<SessionState, { name: Name }> } {
  const capture: Capture = {
    recordsAudio,
    audioContext: standIn<AudioContext>({}),
    stream: standIn<MediaStream>({ id: 'old' }),
    micCleanup: () => {},
    patient: { listen: () => Promise.resolve(), end: () => {} },
  }
  return {
    idle: { name: 'idle' },
    connecting: { name: 'connecting', isReconnect: false, isPauseWanted: false },
    awaitingLine: { name: 'awaitingLine', capture, isPauseWanted: false },
    running: { name: 'running', capture, transcriber },
    paused: { name: 'paused', capture, transcriber },
    refreshing: { name: 'refreshing', capture, isPauseWanted: false },
    reconnecting: { name: 'reconnecting', capture },
    capturing: { name: 'capturing', capture },
    capturingPaused: { name: 'capturingPaused', capture },
    pausedStale: { name: 'pausedStale', isPauseWanted: false },
    transcriptionUnavailable: { name: 'transcriptionUnavailable' },
    ending: { name: 'ending', transcriber },
    error: { name: 'error', error: micError },
  }
}

const { capture } = statesOf(false).running

const EVENTS = {
  START: { type: 'START', isReconnect: false },
  CONNECTED: { type: 'CONNECTED', transcriber },
  CAPTURE_STARTED: { type: 'CAPTURE_STARTED', capture },
  CONNECT_FAILED: { type: 'CONNECT_FAILED', error: new Error('offline') },
  PAUSE: { type: 'PAUSE' },
  RESUME: { type: 'RESUME' },
  PAUSE_TIMEOUT: { type: 'PAUSE_TIMEOUT' },
  MIC_SWAPPED: { type: 'MIC_SWAPPED', stream, micCleanup },
  MIC_LOST: { type: 'MIC_LOST' },
  CONNECTION_LOST: { type: 'CONNECTION_LOST' },
  SOCKET_CLOSED: { type: 'SOCKET_CLOSED' },
  ONLINE: { type: 'ONLINE' },
  RECONNECTED: { type: 'RECONNECTED', transcriber: nextTranscriber },
  PREVIEW_ENDED: { type: 'PREVIEW_ENDED' },
  TOKEN_REFRESH_NEEDED: { type: 'TOKEN_REFRESH_NEEDED' },
  TOKEN_REFRESHED: { type: 'TOKEN_REFRESHED', transcriber: nextTranscriber },
  TOKEN_REFRESH_FAILED: { type: 'TOKEN_REFRESH_FAILED' },
  END: { type: 'END' },
  ALL_TOLD: { type: 'ALL_TOLD' },
  END_TIMEOUT: { type: 'END_TIMEOUT' },
  STOP: { type: 'STOP' },
} satisfies { [Type in SessionEvent['type']]: Extract<SessionEvent, { type: Type }> }

/** Where each state goes, for a session without and with a recorder. What is not listed changes nothing. */
const TRANSITIONS: Record<StateName, string[]> = {
  idle: ['START: connecting'],
  connecting: [
    'CAPTURE_STARTED: awaitingLine',
    'CONNECT_FAILED: pausedStale',
    'PAUSE: connecting',
    'RESUME: connecting',
    'END: ending',
    'STOP: idle',
  ],
  awaitingLine: [
    'CONNECTED: running',
    'PREVIEW_ENDED: capturing',
    'CONNECT_FAILED: reconnecting / capturing',
    'CONNECTION_LOST: reconnecting / capturing',
    'PAUSE: awaitingLine',
    'RESUME: awaitingLine',
    'MIC_SWAPPED: awaitingLine',
    'MIC_LOST: pausedStale',
    'END: ending',
    'STOP: idle',
  ],
  running: [
    'PAUSE: paused',
    'MIC_SWAPPED: running',
    'CONNECTION_LOST: reconnecting / capturing',
    'SOCKET_CLOSED: reconnecting / capturing',
    'PREVIEW_ENDED: - / capturing',
    'MIC_LOST: pausedStale',
    'TOKEN_REFRESH_NEEDED: refreshing',
    'END: ending',
    'STOP: idle',
  ],
  paused: [
    'RESUME: running',
    'MIC_SWAPPED: paused',
    'SOCKET_CLOSED: ending / capturingPaused',
    'PAUSE_TIMEOUT: pausedStale',
    'MIC_LOST: pausedStale',
    'END: ending',
    'STOP: idle',
  ],
  refreshing: [
    'PAUSE: refreshing',
    'RESUME: refreshing',
    'MIC_SWAPPED: refreshing',
    'MIC_LOST: pausedStale',
    'TOKEN_REFRESHED: running',
    'TOKEN_REFRESH_FAILED: reconnecting / capturing',
    'END: ending',
    'STOP: idle',
  ],
  reconnecting: [
    'PAUSE: ending',
    'RESUME: reconnecting',
    'ONLINE: reconnecting',
    'RECONNECTED: running',
    'MIC_SWAPPED: reconnecting',
    'MIC_LOST: pausedStale',
    'END: ending',
    'STOP: idle',
  ],
  capturing: [
    'PAUSE: capturingPaused',
    'MIC_SWAPPED: capturing',
    'MIC_LOST: pausedStale',
    'END: ending',
    'STOP: idle',
  ],
  capturingPaused: [
    'RESUME: capturing',
    'MIC_SWAPPED: capturingPaused',
    'MIC_LOST: pausedStale',
    'PAUSE_TIMEOUT: pausedStale',
    'END: ending',
    'STOP: idle',
  ],
  pausedStale: ['RESUME: connecting', 'ONLINE: connecting', 'END: ending', 'STOP: idle'],
  transcriptionUnavailable: ['RESUME: connecting', 'START: connecting', 'END: ending', 'STOP: idle'],
  ending: [
    'RECONNECTED: ending',
    'SOCKET_CLOSED: ending',
    'ONLINE: ending',
    'RESUME: connecting',
    'ALL_TOLD: idle',
    'END_TIMEOUT: pausedStale',
    'STOP: idle',
  ],
  error: ['START: connecting', 'END: idle', 'STOP: idle'],
}

test.each(Object.values(statesOf(false)))('from $name', (without) => {
  const withRecorder = statesOf(true)[without.name]
  const rows = Object.values(EVENTS).flatMap((event) => {
    const ends = [without, withRecorder].map((state) => {
      const next = transcriptionSessionReducer(state, event)
      return next === state ? '-' : next.name
    })
    const end = ends[0] === ends[1] ? ends[0] : ends.join(' / ')
    return end === '-' ? [] : [`${event.type}: ${end}`]
  })
  expect(rows.toSorted()).toEqual(TRANSITIONS[without.name].toSorted())
})

test.each([
  ['a microphone, at first', statesOf(false).connecting, micError, 'error'],
  [
    'a microphone, when resuming',
    { ...statesOf(false).connecting, isReconnect: true },
    micError,
    'pausedStale',
  ],
  ['the speech service', statesOf(false).awaitingLine, providerError(null), 'transcriptionUnavailable'],
] as const)('a session that fails on %s', (_, starting, error, name) => {
  const event = { ...EVENTS.CONNECT_FAILED, error }
  expect(transcriptionSessionReducer(starting, event).name).toBe(name)
})

test('a pause that is asked for while the session waits holds as soon as it goes on', () => {
  const { connecting, awaitingLine, refreshing, reconnecting } = statesOf(false)
  const after = (state: SessionState, ...events: SessionEvent[]) =>
    events.reduce((state, event) => transcriptionSessionReducer(state, event), state)
  const { PAUSE, ONLINE, ALL_TOLD } = EVENTS
  expect([
    after(connecting, PAUSE, EVENTS.CAPTURE_STARTED, EVENTS.CONNECTED).name,
    after(awaitingLine, PAUSE, EVENTS.CONNECTION_LOST, ONLINE, ALL_TOLD).name,
    after(refreshing, PAUSE, EVENTS.TOKEN_REFRESHED).name,
    after(refreshing, PAUSE, EVENTS.TOKEN_REFRESH_FAILED, ONLINE, ALL_TOLD, ONLINE).name,
    after(refreshing, PAUSE, EVENTS.MIC_LOST, ONLINE).name,
    after(reconnecting, PAUSE, EVENTS.RECONNECTED, EVENTS.SOCKET_CLOSED, ALL_TOLD, ONLINE).name,
    after(reconnecting, PAUSE, EVENTS.END, ALL_TOLD).name,
  ]).toEqual(['paused', 'pausedStale', 'paused', 'pausedStale', 'pausedStale', 'pausedStale', 'idle'])
})

test('only a session that stops by itself is interrupted, and says why', () => {
  const reports = Object.values(statesOf(false)).flatMap((state) =>
    Object.values(EVENTS).flatMap((event) => {
      const next = transcriptionSessionReducer(state, event)
      if (next === state || !isInterruptionTransition(state, next)) return []
      return [`${state.name}, ${event.type}: ${interruptionReasonOf(event)}`]
    }),
  )
  expect(reports).toEqual([
    'connecting, CONNECT_FAILED: connect_failed',
    'awaitingLine, CONNECT_FAILED: connect_failed',
    'awaitingLine, MIC_LOST: mic_lost',
    'awaitingLine, CONNECTION_LOST: connection_lost',
    'running, MIC_LOST: mic_lost',
    'running, CONNECTION_LOST: connection_lost',
    'running, SOCKET_CLOSED: socket_closed',
    'refreshing, MIC_LOST: mic_lost',
    'refreshing, TOKEN_REFRESH_FAILED: token_refresh_failed',
    'reconnecting, MIC_LOST: mic_lost',
    'capturing, MIC_LOST: mic_lost',
  ])
  expect(interruptionReasonOf({ ...EVENTS.CONNECT_FAILED, error: micError })).toBe('mic_lost')
})

test('connecting shows as reconnecting once a session had begun', () => {
  const { connecting, pausedStale } = statesOf(false)
  const resumed = transcriptionSessionReducer(pausedStale, EVENTS.RESUME)
  expect([connecting, resumed].map(toPublicStatus)).toEqual(['connecting', 'reconnecting'])
})
