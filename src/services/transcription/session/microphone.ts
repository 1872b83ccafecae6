import type { OnMicChunk } from '../audio/mic-chain'
import { stopMediaStream } from '../audio/open-microphone'
import { MIC_REACQUIRE_DELAYS_MS, reacquireMicrophone } from '../audio/reacquire-microphone'
import { watchMicTrack } from '../audio/watch-mic-track'
import { ignoreFailure } from '../failures'
import { MIC_SOURCE, type MicSource } from '../records'
import type { Core } from './core'
import { isCapturingState } from './session-state'
import type { SilenceAlarm } from './silence-alarm'
import type { Sound } from './sound'

/**
 * The session's microphone. One whose track ends is replaced while the session goes on: the new one is heard
 * before the old one is closed.
 */
export function createMicrophone(core: Core, sound: Sound, alarm: SilenceAlarm, onChunk: OnMicChunk) {
  const { platform } = core
  let source: MicSource = MIC_SOURCE.NONE
  let isUnavailable = false
  let isReacquisitionDue = false
  let isLossDue = false
  let isSwitchedOff = false
  let reacquisition = 0
  let watcher = { dispose() {} }

  /** A microphone that opens when nobody waits for it any more is closed again. */
  async function open(isWanted: () => boolean) {
    const opened = await platform.openMicrophone()
    if (!isWanted()) {
      stopMediaStream(opened.stream)
      throw new Error('The microphone is not needed any more')
    }
    source = opened.source
    isUnavailable = false
    isReacquisitionDue = false
    isLossDue = false
    alarm.micOpened()
    watcher.dispose()
    watcher = watchMicTrack(opened.stream, {
      onEnded: trackEnded,
      onMuted: () => alarm.micMuted(),
      onUnmuted: () => alarm.micUnmuted(),
    })
    return opened.stream
  }

  const listen = (context: AudioContext, stream: MediaStream) =>
    platform.createMicChain(context, stream, onChunk)

  function trackEnded() {
    // These two states cannot take another microphone; the one that follows them can.
    if (core.state.name === 'refreshing' || core.state.name === 'connecting') isReacquisitionDue = true
    else if (isCapturingState(core.state)) void reacquireInEngine()
  }

  async function reacquireInEngine() {
    reacquisition += 1
    const own = reacquisition
    const isStale = () => !isCapturingState(core.state) || own !== reacquisition
    const openNext = () => open(() => !isStale())
    const outcome = await reacquireMicrophone(openNext, MIC_REACQUIRE_DELAYS_MS, isStale, platform.clock)
    if (outcome.status === 'acquired') await swap(outcome.stream, isStale)
    else if (outcome.status === 'failed' && !isStale()) lose()
  }

  async function swap(stream: MediaStream, isStale: () => boolean) {
    const { state: before } = core
    const chain = isCapturingState(before)
      ? await listen(before.audioContext, stream).catch(() => null)
      : null
    const { state } = core
    if (!chain || isStale() || !isCapturingState(state)) {
      chain?.cleanup()
      stopMediaStream(stream)
      if (!isStale()) lose()
      return
    }
    sound.measure(chain)
    core.dispatch({ type: 'MIC_SWAPPED', stream, micCleanup: chain.cleanup })
    alarm.discardDigitalSilence()
    ignoreFailure(state.micCleanup)
    stopMediaStream(state.stream)
    core.emit('micSwapped', undefined)
  }

  function lose() {
    isUnavailable = true
    isLossDue = core.state.name === 'refreshing'
    if (isLossDue) return
    core.dispatch({ type: 'MIC_LOST' })
    core.emit('micLost', undefined)
  }

  return {
    open,
    /** Hands every chunk of this stream on. */
    listen,

    /** Does what the state before could not take. */
    catchUp() {
      if (isLossDue) lose()
      else if (isReacquisitionDue) void reacquireInEngine()
      isReacquisitionDue = false
    },

    /** For a session that only has to send what it heard before. */
    switchOff() {
      if (!isCapturingState(core.state)) return
      isSwitchedOff = true
      reacquisition += 1
      watcher.dispose()
      stopMediaStream(core.state.stream)
    },
    switchOn() {
      if (isSwitchedOff && isCapturingState(core.state)) void reacquireInEngine()
      isSwitchedOff = false
    },

    /** The capture is over; its stream belongs to the session's state. */
    release() {
      watcher.dispose()
      isSwitchedOff = false
      isReacquisitionDue = false
      isLossDue = false
    },

    source: () => source,
    isUnavailable: () => isUnavailable,
  }
}

export type Microphone = ReturnType<typeof createMicrophone>
