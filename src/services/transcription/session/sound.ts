import { createAdaptiveLevelMeter } from '../audio/level-meter'
import type { MicChain } from '../audio/mic-chain'
import { INT16_FULL_SCALE, peakOfPcm16 } from '../audio/pcm'
import { createQuietSecondsCounter } from '../audio/silence-detectors'
import { ignoreFailure } from '../failures'
import type { PatientAudioInput } from '../patient-audio/inputs'
import type { PcmChunk } from '../records'
import type { ReconnectBacklog } from '../speech/reconnect-backlog'
import type { Transcriber } from '../speech/transcriber'
import type { Core } from './core'
import type { SilenceAlarm } from './silence-alarm'
import { sendAudio } from './speech-line'

export type Sound = ReturnType<typeof createSound>

/**
 * The road of every chunk, 20 times a second: mixed with the remote party, recorded, measured, sent. It never
 * waits. What cannot be sent now is kept in the backlog and goes out first, so the order of speech stays.
 */
export function createSound(core: Core, backlog: ReconnectBacklog, alarm: SilenceAlarm) {
  const meter = createAdaptiveLevelMeter()
  const countQuietSeconds = createQuietSecondsCounter()
  let readInputLevel: MicChain['readInputLevel'] | null = null
  let patient: PatientAudioInput | null = null

  function handleAudioChunk(chunk: PcmChunk, durationMs: number, inputPeak: number) {
    const { state, options } = core
    const isWaiting = state.name === 'refreshing' || state.name === 'reconnecting'
    if (!isWaiting && state.name !== 'running' && state.name !== 'capturing') return
    const mixed = patient?.mix(chunk) ?? chunk
    options.recordAudio?.(mixed, durationMs)
    const peak = peakOfPcm16(mixed)
    if (isWaiting) {
      backlog.push(mixed, durationMs, peak)
      return
    }
    tellLevels(peak, durationMs, inputPeak)
    alarm.observe(peak, patient ? peakOfPcm16(chunk) : peak, durationMs)
    // A listener may have paused the session just now.
    if (core.state.name === 'running') transcribe(core.state.transcriber, mixed, durationMs, peak)
  }

  function tellLevels(peak: number, durationMs: number, inputPeak: number) {
    const patientLevel = (patient?.lastPatientLevel() ?? 0) / INT16_FULL_SCALE
    core.emit('audioLevel', meter.observe(Math.max(readInputLevel?.() ?? 0, patientLevel)))
    const quietSeconds = countQuietSeconds(peak, durationMs)
    if (quietSeconds > 0) core.emit('quietAudio', quietSeconds)
    core.emit('inputLevel', inputPeak)
  }

  function transcribe(transcriber: Transcriber, chunk: PcmChunk, durationMs: number, peak: number) {
    if (core.options.recordAudio && core.options.isLivePreviewOver?.()) {
      core.dispatch({ type: 'PREVIEW_ENDED' })
      return
    }
    const isFirst = backlog.isEmpty()
    const isSent = isFirst
      ? sendAudio(transcriber, chunk)
      : backlog.drain(durationMs, (waiting) => sendAudio(transcriber, waiting))
    if (!isFirst || !isSent) backlog.push(chunk, durationMs, peak)
    if (!isSent) core.dispatch({ type: 'SOCKET_CLOSED' })
  }

  return {
    handleAudioChunk,

    /** Measures this microphone from now on; null when none is open. */
    measure(microphone: MicChain | null) {
      readInputLevel = microphone?.readInputLevel ?? null
      meter.reset()
    },

    /** Gives the function that ends it. */
    mixIn(input: PatientAudioInput) {
      patient = input
      return () => {
        if (patient === input) patient = null
        ignoreFailure(() => input.stop())
      }
    },
  }
}
