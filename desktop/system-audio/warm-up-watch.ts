/** About three seconds. */
const WARM_UP_CHUNKS = 30
/** Of 32,768. */
const LEAST_SOUND = 100

/** The loudest little-endian 16-bit sample. */
function peakOf(pcm: Uint8Array) {
  const samples = new DataView(pcm.buffer, pcm.byteOffset, pcm.byteLength)
  let peak = 0
  for (let at = 0; at + 1 < pcm.byteLength; at += 2) {
    peak = Math.max(peak, Math.abs(samples.getInt16(at, true)))
  }
  return peak
}

/**
 * macOS settles when a capture begins whether it hears anything: one that began before the clinician allowed it
 * stays silent. The function answers true once, when nothing but silence has come in the first seconds.
 */
export function createWarmUpWatch() {
  let silentChunks = 0
  let isWatching = true
  return (chunk: Uint8Array) => {
    if (!isWatching) return false
    const isSilent = peakOf(chunk) < LEAST_SOUND
    if (isSilent) silentChunks += 1
    isWatching = isSilent && silentChunks < WARM_UP_CHUNKS
    return isSilent && !isWatching
  }
}
