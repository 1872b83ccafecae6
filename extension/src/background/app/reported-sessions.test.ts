/*
 * Checks what the module answers once pages have reported their sessions: the state across several
 * tabs, what keeps a new session from starting, and which changes listeners hear of. The reports
 * live in module variables that outlast a test, so tabs 1 and 2, the only ones used, are forgotten
 * after each.
 */
import { afterEach, expect, test, vi } from 'vitest'
import {
  forgetAppTab,
  isSessionLive,
  isSessionPaused,
  isSessionRecording,
  obstacleToStart,
  onSessionChange,
  readInterruptionCause,
  readRecordedSeconds,
  readRecordingStartedAt,
  receiveSessionState,
} from './reported-sessions'

const live = { live: true, recordingStartedAt: 1_000 }
const interrupted = { ...live, interrupted: true }

afterEach(() => [1, 2].forEach(forgetAppTab))

const answers = () => ({
  live: isSessionLive(),
  paused: isSessionPaused(),
  recording: isSessionRecording(),
  cause: readInterruptionCause(),
})

// States are reported in order, the first as tab 1. Paused needs every live tab to be paused,
// while recording needs just one that is neither paused nor interrupted. So a recording tab beside
// an interrupted one gives recording true together with the cause 'network'.
test.each([
  ['nothing', [], { live: false, paused: false, recording: false, cause: null }],
  ['a recording', [live], { live: true, paused: false, recording: true, cause: null }],
  ['a pause', [{ ...live, paused: true }], { live: true, paused: true, recording: false, cause: null }],
  [
    'a recording beside a pause',
    [live, { ...live, paused: true }],
    { live: true, paused: false, recording: true, cause: null },
  ],
  [
    'an interruption that names its cause',
    [{ ...interrupted, interruptionCause: 'server', interruptedByMicrophone: true }],
    { live: true, paused: false, recording: false, cause: 'server' },
  ],
  [
    'an interruption told by an older page',
    [{ ...interrupted, interruptedByMicrophone: true }],
    { live: true, paused: false, recording: false, cause: 'microphone' },
  ],
  [
    'an interruption without a word',
    [live, interrupted],
    { live: true, paused: false, recording: true, cause: 'network' },
  ],
] as const)('%s', (_what, states, expected) => {
  states.forEach((state, index) => receiveSessionState(index + 1, state))
  expect(answers()).toEqual(expected)
})

test('a session starts unless one is live, starts already, or a page knows that its clinician may have none', () => {
  const listener = vi.fn()
  const stop = onSessionChange(listener)
  const none = { live: false, recordingStartedAt: null }
  receiveSessionState(1, none)
  expect([obstacleToStart(), obstacleToStart(true)]).toEqual([null, 'session-busy'])
  receiveSessionState(1, { ...none, mayRecord: false })
  expect(obstacleToStart()).toBe('may-not-record')
  // The busy check comes before mayRecord, so a live session hides 'may-not-record'.
  receiveSessionState(1, { ...live, mayRecord: false })
  expect(obstacleToStart()).toBe('session-busy')
  forgetAppTab(1)
  expect(obstacleToStart()).toBeNull()
  // The first report changed no answer. The three calls are mayRecord turning false, the session
  // going live, and the tab being forgotten, which undoes both at once.
  expect(listener).toHaveBeenCalledTimes(3)
  stop()
})

test('who listens hears of pauses and ends, not of passing seconds', () => {
  receiveSessionState(1, live)
  const listener = vi.fn()
  const stop = onSessionChange(listener)
  // Seconds are stored but are not among the compared answers, so 754 can be read without the
  // listener being called.
  receiveSessionState(1, { ...live, recordedSeconds: 754 })
  expect([readRecordedSeconds(), readRecordingStartedAt()]).toEqual([754, 1_000])
  expect(listener).toHaveBeenCalledTimes(0)
  receiveSessionState(1, { ...live, paused: true })
  receiveSessionState(1, live)
  forgetAppTab(1)
  // Pause, resume and the forgotten tab make three; the start came before the listener was added.
  expect(listener).toHaveBeenCalledTimes(3)
  expect([readRecordedSeconds(), readRecordingStartedAt()]).toEqual([null, null])
  stop()
})
