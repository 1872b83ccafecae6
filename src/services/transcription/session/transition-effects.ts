import type { ReconnectBacklog } from '../speech/reconnect-backlog'
import { isMicPermissionDenied } from '../failures'
import { TRANSCRIPTION_INTERRUPTION_REASON } from '../records'
import type { Capture } from './capture'
import { connectWithRetries } from './connect-loop'
import type { Core } from './core'
import type { Reconnection } from './reconnection'
import { hasLiveTranscriber, isCapturingState, type SessionEvent, type SessionState } from './session-state'
import { interruptionReasonOf, isInterruptionTransition } from './session-status'
import type { SilenceAlarm } from './silence-alarm'
import type { SpeechLine } from './speech-line'
import { refreshToken } from './token-refresh'

const TOKEN_LIFETIME_MS = 599_000
const TOKEN_REFRESH_LEAD_MS = 120_000
/** A longer pause gives microphone and connection back. */
const PAUSE_STALE_MS = 600_000

interface Parts {
  alarm: SilenceAlarm
  backlog: ReconnectBacklog
  capture: Capture
  line: SpeechLine
  nextFlowId: () => number
  reconnection: Reconnection
}

/** Closes what only the previous state needed, then starts what the next one needs. Nothing here waits. */
export function createTransitionEffects(core: Core, parts: Parts) {
  const { alarm, backlog, capture, line, nextFlowId, reconnection } = parts
  const { clock } = core.platform
  let callOffStalePause = () => {}
  let callOffRefresh = () => {}
  let teardown = Promise.resolve()

  function run(previous: SessionState, next: SessionState, event: SessionEvent) {
    callOffStalePause()
    if (isCapturingState(previous) && !isCapturingState(next)) {
      callOffRefresh()
      teardown = capture.tearDown(previous, event.type === 'STOP' && event.graceful)
    }
    if (previous.name === 'reconnecting' && next.name !== 'reconnecting') reconnection.end()
    enter(previous, next)
    if (isInterruptionTransition(previous, next)) reportInterruption(event)
  }

  function enter(previous: SessionState, next: SessionState) {
    switch (next.name) {
      case 'idle':
        backlog.clear()
        break
      case 'connecting':
        void connectWithRetries(core, capture, next)
        break
      case 'running':
        enterRunning(previous)
        break
      case 'refreshing':
        void refreshToken(core, line, next)
        break
      case 'reconnecting':
        if (previous.name !== 'reconnecting') enterReconnecting(previous)
        break
      case 'capturing':
        enterCapturing(previous)
        break
      case 'paused':
      case 'capturingPaused':
        enterPause(previous, next)
        break
      case 'transcriptionUnavailable':
        core.emit('transcriptionUnavailable', undefined)
        break
      case 'error':
        core.emit('error', next.error)
    }
  }

  function enterRunning(previous: SessionState) {
    alarm.discardSilence()
    if (previous.name === 'running' || previous.name === 'paused') return
    if (previous.name === 'refreshing') keepUnheardAudio(previous)
    callOffRefresh()
    callOffRefresh = clock.after(TOKEN_LIFETIME_MS - TOKEN_REFRESH_LEAD_MS, () =>
      core.dispatch({ type: 'TOKEN_REFRESH_NEEDED', flowId: nextFlowId() }),
    )
    if (previous.name !== 'reconnecting') return
    console.log(`[tx] reconnected, replaying ${Math.round(backlog.bufferedMs())}ms of buffered audio`)
    core.emit('reconnected', undefined)
  }

  function enterReconnecting(previous: SessionState) {
    console.warn(`[tx] connection lost while ${previous.name}, reconnecting`)
    keepUnheardAudio(previous)
    closeConnection(previous)
    reconnection.begin()
  }

  /** The next connection hears first what this one had no answer to. A recorder has all of it anyway. */
  function keepUnheardAudio(previous: SessionState) {
    if (hasLiveTranscriber(previous) && !previous.recordsAudio) {
      backlog.putFirst(previous.transcriber.unheardAudio())
    }
  }

  function enterCapturing(previous: SessionState) {
    // The recorder has all of it.
    backlog.clear()
    if (previous.name === 'capturingPaused') alarm.discardQuietAudio()
    if (!hasLiveTranscriber(previous)) return
    console.log('[tx] live preview ended, the recording continues')
    closeConnection(previous)
  }

  function closeConnection(previous: SessionState) {
    if (!hasLiveTranscriber(previous)) return
    callOffRefresh()
    previous.transcriber.close()
  }

  function enterPause(previous: SessionState, next: SessionState) {
    if (!hasLiveTranscriber(next)) closeConnection(previous)
    callOffStalePause = clock.after(PAUSE_STALE_MS, () => core.dispatch({ type: 'PAUSE_TIMEOUT' }))
  }

  function reportInterruption(event: SessionEvent) {
    const reason = interruptionReasonOf(event)
    if (!reason) {
      console.warn(`[tx] interruption transition reached by ${event.type}, assuming connection lost`)
    }
    core.emit('interrupted', {
      reason: reason ?? TRANSCRIPTION_INTERRUPTION_REASON.CONNECTION_LOST,
      micAccessDenied: event.type === 'CONNECT_FAILED' && isMicPermissionDenied(event.error),
    })
  }

  return { run, teardown: () => teardown }
}
