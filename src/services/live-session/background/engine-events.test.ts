import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { EngineEvents, LiveTranscriptionStatus } from '@/services/transcription'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { visitDetail } from '../live-visit/visit-fixture'
import { followEngine } from './engine-events'
import { audioRefused } from './refused-audio'

const browser = { onLine: true }

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('navigator', browser)
  vi.stubGlobal('document', { visibilityState: 'visible' })
  browser.onLine = true
  const live = getLiveVisitState()
  live.resetVisit()
  live.hydrateFromVisit(visitDetail())
  live.startVisit()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** An engine that tells what the test says, one event a second. */
function fakeEngine() {
  const listeners = new Map<string, { hear(detail: unknown): void }>()
  const unfollow = followEngine({
    on: (name, listener) => {
      listeners.set(name, { hear: listener })
      return () => listeners.delete(name)
    },
  })
  const emit = <Name extends keyof EngineEvents>(name: Name, detail: EngineEvents[Name]) => {
    vi.advanceTimersByTime(1_000)
    listeners.get(name)?.hear(detail)
  }
  const becomes = (next: LiveTranscriptionStatus) => emit('statusChange', next)
  return { emit, becomes, unfollow, listeners }
}

const lost = { reason: 'connection_lost', micAccessDenied: false } as const

test('a lost connection is one interruption, closed when it is restored, and no recorded time', () => {
  const { emit, becomes } = fakeEngine()
  becomes('running')
  browser.onLine = false
  emit('interrupted', lost)
  becomes('auto-reconnecting')
  emit('interrupted', lost)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'paused', sessionInterrupted: true, duration: 2 })

  emit('reconnected', undefined)
  becomes('running')
  expect(getLiveVisitState()).toMatchObject({
    visitStatus: 'in_progress',
    sessionInterrupted: false,
    duration: 2,
    recordingStats: { reconnectCount: 1 },
    recordingInterruptions: [
      { reason: 'offline', startedAt: '1970-01-01T00:00:02.000Z', resumedAt: '1970-01-01T00:00:05.000Z' },
    ],
  })
})

test('a pause that was asked for during an outage outlasts it', () => {
  const { emit, becomes } = fakeEngine()
  becomes('running')
  emit('interrupted', lost)
  becomes('auto-reconnecting')
  becomes('paused')
  emit('reconnected', undefined)
  expect(getLiveVisitState()).toMatchObject({
    visitStatus: 'paused',
    sessionInterrupted: false,
    recordingStartedAt: null,
    duration: 2,
  })
})

test('a session that slept for long waits for its clinician, not for the network that slept, too', () => {
  const { emit, becomes } = fakeEngine()
  becomes('running')
  emit('interrupted', lost)
  becomes('auto-reconnecting')
  emit('slept', undefined)
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'paused', sessionInterrupted: false })
})

test('a refused microphone says so', () => {
  const { emit } = fakeEngine()
  emit('error', { kind: 'mic', code: 'permission_denied', cause: null })
  expect(getLiveVisitState()).toMatchObject({
    micAccessDenied: true,
    recordingInterruptions: [{ reason: 'mic_permission_denied' }],
  })
})

test('an engine that has stopped records nothing, whatever stopped it', () => {
  const { becomes } = fakeEngine()
  becomes('running')
  becomes('idle')
  expect(getLiveVisitState()).toMatchObject({ visitStatus: 'paused', duration: 1, recordingStartedAt: null })
})

test('a recording whose audio is refused pauses, and only that one', () => {
  vi.stubGlobal('location', { href: 'https://app.example/' })
  const engine = { pause: vi.fn() }
  audioRefused(13, new Error('Another visit'), engine)
  expect(engine.pause).not.toHaveBeenCalled()
  audioRefused(12, new Error('Refused'), engine)
  expect(engine.pause).toHaveBeenCalledOnce()
})

test('nothing is heard of the engine once the frame is gone', () => {
  const { unfollow, listeners } = fakeEngine()
  unfollow()
  expect(listeners.size).toBe(0)
})
