import type { PcmChunk } from '../records'

/** A minute: while the page is busy, or another microphone is looked for, the remote party speaks on. */
const PATIENT_RING_SAMPLES = 960_000
const PATIENT_GAIN = 1

/** Between these two, what waits for the microphone neither runs dry nor lags behind. */
const LEAST_WAITING_SAMPLES = 1_600
const MOST_WAITING_SAMPLES = 2_400
/** Nobody hears a sample more or less in so many, and it makes up for any two clocks and for a busy page. */
const CORRECT_EVERY_SAMPLES = 64
/** More than a second behind, words would be told in the wrong order: a little faster, they are still understood. */
const FAR_BEHIND_SAMPLES = 16_000
const CATCH_UP_EVERY_SAMPLES = 16

function skipEverySamples(waiting: number) {
  if (waiting > FAR_BEHIND_SAMPLES) return CATCH_UP_EVERY_SAMPLES
  return waiting > MOST_WAITING_SAMPLES ? CORRECT_EVERY_SAMPLES : null
}

/**
 * Adds the remote party's voice to the microphone's, for a call that another program captures with its own clock. The
 * microphone gives the pace: each mix takes as many samples of the other side as its chunk holds. What is missing is
 * silent, what is too much is soon caught up with.
 */
export function createPatientAudioMixer() {
  const ring = new Int16Array(PATIENT_RING_SAMPLES)
  let head = 0
  let count = 0
  let carriedByte: number | null = null
  let stretched = 0
  let level = 0

  function push(sample: number) {
    if (count === PATIENT_RING_SAMPLES) take()
    ring[(head + count) % PATIENT_RING_SAMPLES] = sample
    count += 1
  }

  /** The microphone's clock may be the faster one. */
  function pushStretched(sample: number) {
    push(sample)
    stretched = (stretched + 1) % CORRECT_EVERY_SAMPLES
    if (stretched === 0 && count < LEAST_WAITING_SAMPLES) push(sample)
  }

  function take() {
    const sample = ring[head] ?? 0
    head = (head + 1) % PATIENT_RING_SAMPLES
    count -= 1
    return sample
  }

  function mix(microphone: PcmChunk): PcmChunk {
    const mixed = new Int16Array(microphone.slice())
    const skipEvery = skipEverySamples(count - mixed.length)
    let sumOfSquares = 0
    for (let index = 0; index < mixed.length && count > 0; index += 1) {
      if (skipEvery !== null && index % skipEvery === 0) take()
      const patient = take() * PATIENT_GAIN
      sumOfSquares += patient * patient
      mixed[index] = Math.max(-32_768, Math.min(32_767, (mixed[index] ?? 0) + patient))
    }
    level = mixed.length === 0 ? 0 : Math.sqrt(sumOfSquares / mixed.length)
    return mixed.buffer
  }

  return {
    /** Little-endian samples; the piece may end in the middle of one. */
    pushBytes(bytes: Uint8Array) {
      for (const byte of bytes) {
        if (carriedByte === null) {
          carriedByte = byte
        } else {
          pushStretched(carriedByte | (byte << 8))
          carriedByte = null
        }
      }
    },

    mix,

    /** How loud the other side was in the last mix, 0 to 32,768. */
    lastPatientLevel: () => level,

    reset() {
      head = 0
      count = 0
      carriedByte = null
      level = 0
    },
  }
}
