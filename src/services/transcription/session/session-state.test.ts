import { expect, test } from 'vitest'
import { MIC_ERROR_CODE, type MicError, providerError } from '../failures'
import type { Transcriber } from '../speech/transcriber'
import { standIn } from '../testing/stand-in'
import {
  type CaptureResources,
  type SessionEvent,
  type SessionState,
  type StateName,
  transcriptionSessionReducer,
} from './session-state'
import { interruptionReasonOf, isInterruptionTransition, toPublicStatus } from './session-status'

const getToken = () => Promise.resolve('token')
const transcriber = standIn<Transcriber>({ opened: 'old' })
const nextTranscriber = standIn<Transcriber>({ opened: 'next' })
const stream = standIn<MediaStream>({ id: 'next' })
const micCleanup = () => {}
const micError: MicError = { kind: 'mic', code: MIC_ERROR_CODE.NO_DEVICE, cause: null }

const capture = (recordsAudio: boolean): CaptureResources => ({
  recordsAudio,
  audioContext: standIn<AudioContext>({}),
  stream: standIn<MediaStream>({ id: 'old' }),
  micCleanup: () => {},
  patientCleanup: () => {},
})

function statesOf(recordsAudio: boolean): { [Name in StateName]: Extract<SessionState, { name: Name }> } {
  const held = { ...capture(recordsAudio), getToken }
  return {
    idle: { name: 'idle' },
    connecting: { name: 'connecting', getToken, flowId: 1, isReconnect: false },
    running: { name: 'running', ...held, transcriber },
    paused: { name: 'paused', ...held, transcriber },
    refreshing: { name: 'refreshing', ...held, transcriber, flowId: 1 },
    reconnecting: { name: 'reconnecting', ...held },
    capturing: { name: 'capturing', ...held },
    capturingPaused: { name: 'capturingPaused', ...held },
    pausedStale: { name: 'pausedStale', getToken },
    transcriptionUnavailable: { name: 'transcriptionUnavailable', getToken },
    error: { name: 'error', error: micError },
  }
}

const EVENTS = {
  START: { type: 'START', getToken, flowId: 2, isReconnect: false },
  CONNECTED: { type: 'CONNECTED', flowId: 1, resources: { ...capture(false), transcriber } },
  CAPTURE_STARTED: { type: 'CAPTURE_STARTED', flowId: 1, resources: capture(true) },
  CONNECT_FAILED: { type: 'CONNECT_FAILED', flowId: 1, error: new Error('offline') },
  STOP: { type: 'STOP', graceful: true },
  PAUSE: { type: 'PAUSE' },
  RESUME: { type: 'RESUME', flowId: 2 },
  MIC_SWAPPED: { type: 'MIC_SWAPPED', stream, micCleanup },
  MIC_LOST: { type: 'MIC_LOST' },
  CONNECTION_LOST: { type: 'CONNECTION_LOST' },
  SOCKET_CLOSED: { type: 'SOCKET_CLOSED' },
  PREVIEW_ENDED: { type: 'PREVIEW_ENDED' },
  TOKEN_REFRESH_NEEDED: { type: 'TOKEN_REFRESH_NEEDED', flowId: 2 },
  TOKEN_REFRESHED: { type: 'TOKEN_REFRESHED', flowId: 1, transcriber: nextTranscriber },
  TOKEN_REFRESH_FAILED: { type: 'TOKEN_REFRESH_FAILED', flowId: 1 },
  RECONNECTED: { type: 'RECONNECTED', transcriber: nextTranscriber },
  PAUSE_TIMEOUT: { type: 'PAUSE_TIMEOUT' },
} satisfies { [Type in SessionEvent['type']]: Extract<SessionEvent, { type: Type }> }

/** Where each state goes, for a session without and with a recorder. What is not listed changes nothing. */
const TRANSITIONS: Record<StateName, string[]> = {
  idle: ['START: connecting'],
  connecting: [
    'CONNECTED: running',
    'CAPTURE_STARTED: capturing',
    'CONNECT_FAILED: pausedStale',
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
    'STOP: idle',
  ],
  paused: [
    'RESUME: running',
    'MIC_SWAPPED: paused',
    'SOCKET_CLOSED: pausedStale / capturingPaused',
    'PAUSE_TIMEOUT: pausedStale',
    'MIC_LOST: pausedStale',
    'STOP: idle',
  ],
  refreshing: [
    'MIC_SWAPPED: refreshing',
    'TOKEN_REFRESHED: running',
    'TOKEN_REFRESH_FAILED: reconnecting / capturing',
    'STOP: idle',
  ],
  reconnecting: ['RECONNECTED: running', 'MIC_SWAPPED: reconnecting', 'MIC_LOST: pausedStale', 'STOP: idle'],
  capturing: ['PAUSE: capturingPaused', 'MIC_SWAPPED: capturing', 'MIC_LOST: pausedStale', 'STOP: idle'],
  capturingPaused: [
    'RESUME: capturing',
    'MIC_SWAPPED: capturingPaused',
    'MIC_LOST: pausedStale',
    'PAUSE_TIMEOUT: pausedStale',
    'STOP: idle',
  ],
  pausedStale: ['RESUME: connecting', 'STOP: idle'],
  transcriptionUnavailable: ['RESUME: connecting', 'START: connecting', 'STOP: idle'],
  error: ['START: connecting', 'STOP: idle'],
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
  ['a microphone, at first', false, micError, 'error'],
  ['a microphone, when resuming', true, micError, 'pausedStale'],
  ['the speech service', false, providerError(null), 'transcriptionUnavailable'],
])('a connecting session that fails on %s', (_, isReconnect, error, name) => {
  const connecting = { ...statesOf(false).connecting, isReconnect }
  const event = { ...EVENTS.CONNECT_FAILED, error }
  expect(transcriptionSessionReducer(connecting, event).name).toBe(name)
})

test('answers to an older flow change nothing', () => {
  const { connecting, refreshing } = statesOf(false)
  const states = [
    { ...connecting, flowId: 2 },
    { ...refreshing, flowId: 2 },
  ]
  for (const state of states) {
    for (const event of Object.values(EVENTS)) {
      if (!('flowId' in event) || event.flowId !== 1) continue
      expect(transcriptionSessionReducer(state, event)).toBe(state)
    }
  }
})

test('a swapped microphone keeps the connection, a refreshed connection the microphone', () => {
  const { running, refreshing } = statesOf(false)
  expect(transcriptionSessionReducer(running, EVENTS.MIC_SWAPPED)).toEqual({ ...running, stream, micCleanup })
  const { flowId: _, ...held } = refreshing
  expect(transcriptionSessionReducer(refreshing, EVENTS.TOKEN_REFRESHED)).toEqual({
    ...held,
    name: 'running',
    transcriber: nextTranscriber,
  })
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
    'running, MIC_LOST: mic_lost',
    'running, CONNECTION_LOST: connection_lost',
    'running, SOCKET_CLOSED: socket_closed',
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
