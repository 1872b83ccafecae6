import { stopMediaStream } from '@/utils/media-stream'
import type { OpenMicrophone } from '../audio/open-microphone'
import { reacquireMicrophone } from '../audio/reacquire-microphone'
import { watchMicTrack } from '../audio/watch-mic-track'
import { MIC_SOURCE, type MicSource } from '../records'
import type { Core } from './core'
import type { SilenceAlarm } from './silence-alarm'
import type { Sound } from './sound'

/**
 * The session's microphone. One whose track ends is replaced while the session goes on: the new one is heard
 * before the old one is closed.
 */
export function createMicrophone(core: Core, sound: Sound, alarm: SilenceAlarm) {
  const { platform } = core
  let source: MicSource = MIC_SOURCE.NONE
  let isUnavailable = false

  /** From now on it is the one that is heard. */
  async function listen(context: AudioContext, opened: OpenMicrophone) {
    const { stream } = opened
    const chain = await platform.createMicChain(context, stream, sound.handleAudioChunk)
    const closed = new AbortController()
    const watcher = watchMicTrack(stream, {
      onEnded: () => void replace(closed.signal),
      onMuted: () => alarm.micMuted(),
      onUnmuted: () => alarm.micUnmuted(),
    })
    ;({ source } = opened)
    isUnavailable = false
    alarm.micOpened()
    sound.useMicrophone(chain)
    const micCleanup = () => {
      closed.abort()
      watcher.dispose()
      chain.cleanup()
      stopMediaStream(stream)
    }
    return { stream, micCleanup }
  }

  async function replace(signal: AbortSignal) {
    // A session that still connects looks at its microphone itself.
    if (!('capture' in core.state)) return
    const { audioContext } = core.state.capture
    const opened = await reacquireMicrophone(platform.openMicrophone, signal, platform.clock)
    const next = opened && !signal.aborted ? await listen(audioContext, opened).catch(() => null) : null
    if (opened && !next) stopMediaStream(opened.stream)
    if (signal.aborted || !('capture' in core.state)) {
      next?.micCleanup()
    } else if (next) {
      const { micCleanup } = core.state.capture
      core.dispatch({ type: 'MIC_SWAPPED', ...next })
      micCleanup()
      core.emit('micSwapped', undefined)
    } else {
      isUnavailable = true
      core.dispatch({ type: 'MIC_LOST' })
      core.emit('micLost', undefined)
    }
  }

  return { listen, source: () => source, isUnavailable: () => isUnavailable }
}

export type Microphone = ReturnType<typeof createMicrophone>
