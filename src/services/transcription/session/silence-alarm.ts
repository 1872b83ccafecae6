import { createDigitalSilenceDetector, createQuietAudioDetector } from '../audio/silence-detectors'
import { NO_AUDIO_CAUSE } from '../records'
import type { Core } from './core'

const NO_AUDIO_ALARM_MS = 60_000
const DIGITAL_SILENCE_MS = 5_000

/** Notices a recording that hears nothing: a muted microphone, or one that another tab took. */
export function createSilenceAlarm(core: Core) {
  const { clock } = core.platform
  const newDetectors = () => ({
    quietAudio: createQuietAudioDetector(NO_AUDIO_ALARM_MS, clock.now),
    digitalSilence: createDigitalSilenceDetector(DIGITAL_SILENCE_MS),
  })
  let { quietAudio, digitalSilence } = newDetectors()
  let isSafari = false
  let isMicInUse = false

  function raiseSilent(warning: string) {
    if (isMicInUse) return
    console.warn(`[tx] ${warning}`)
    core.emit('noAudio', { cause: NO_AUDIO_CAUSE.SILENT })
  }

  function discardSilence() {
    quietAudio.discardSilence()
    digitalSilence.discardSilence()
  }

  return {
    beginSession() {
      ;({ quietAudio, digitalSilence } = newDetectors())
      isSafari = core.platform.isSafari()
    },

    /** Takes 16-bit peaks: of what is sent, and of the microphone alone. */
    observe(peak: number, micPeak: number, durationMs: number) {
      if (isSafari && digitalSilence.observe(micPeak, durationMs)) {
        raiseSilent('the microphone is delivering digital silence')
      }
      if (quietAudio.observe(peak, durationMs)) {
        raiseSilent('no audio in the captured signal for a whole silence threshold')
      }
    },

    discardSilence,
    discardQuietAudio: () => quietAudio.discardSilence(),
    discardDigitalSilence: () => digitalSilence.discardSilence(),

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
    },
  }
}

export type SilenceAlarm = ReturnType<typeof createSilenceAlarm>
