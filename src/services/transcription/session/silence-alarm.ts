import { pause } from '@/utils/waiting'
import { createDigitalSilenceDetector, QUIET_PEAK_THRESHOLD } from '../audio/silence-detectors'
import { NO_AUDIO_CAUSE } from '../records'
import type { Core } from './core'

const NO_AUDIO_ALARM_MS = 60_000
const DIGITAL_SILENCE_MS = 5_000
const TICK_MS = 1_000
/** A page in the background ticks rarely. What is longer was a computer asleep, which hears nothing. */
const LONGEST_TICK_MS = 30_000

/** Notices a recording that hears nothing: a muted microphone, one that another tab took, or no audio at all. */
export function createSilenceAlarm(core: Core) {
  const { platform } = core
  const digitalSilence = createDigitalSilenceDetector(DIGITAL_SILENCE_MS)
  let quietMs = 0
  let isMicInUse = false
  /** Asked once for each recording, and not for each chunk. */
  let isSafari = false

  function raiseSilent(warning: string) {
    if (isMicInUse) return
    console.warn(`[tx] ${warning}`)
    core.emit('noAudio', { cause: NO_AUDIO_CAUSE.SILENT })
  }

  function discardSilence() {
    quietMs = 0
    digitalSilence.discardSilence()
  }

  return {
    /** Counts the time and not the chunks: a browser that suspends its audio gives none. */
    async watch(signal: AbortSignal) {
      ;({ isSafari } = platform)
      discardSilence()
      for (;;) {
        const since = platform.clock.now()
        await pause(TICK_MS, platform.clock)
        if (signal.aborted) return
        quietMs += Math.min(platform.clock.now() - since, LONGEST_TICK_MS)
        if (quietMs < NO_AUDIO_ALARM_MS) continue
        quietMs = 0
        raiseSilent('no audio in the captured signal for a whole silence threshold')
      }
    },

    /** Takes 16-bit peaks: of what is sent, and of the microphone alone. */
    observe(peak: number, micPeak: number, durationMs: number) {
      if (peak >= QUIET_PEAK_THRESHOLD) quietMs = 0
      if (isSafari && digitalSilence.observe(micPeak, durationMs)) {
        raiseSilent('the microphone is delivering digital silence')
      }
    },

    micMuted() {
      if (!isSafari || core.state.name !== 'running' || !digitalSilence.raise()) return
      isMicInUse = true
      console.warn('[tx] the microphone was muted, another tab likely took it')
      core.emit('noAudio', { cause: NO_AUDIO_CAUSE.MIC_IN_USE })
    },
    micUnmuted() {
      isMicInUse = false
      discardSilence()
    },
    micOpened() {
      isMicInUse = false
      digitalSilence.discardSilence()
    },
  }
}

export type SilenceAlarm = ReturnType<typeof createSilenceAlarm>
