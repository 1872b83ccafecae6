/** 16-bit samples of one channel, as pages send and upload them. */
export function samplesOf(audio: Uint8Array): Int16Array {
  const bytes = Buffer.from(audio.buffer, audio.byteOffset, audio.byteLength)
  return Int16Array.from({ length: Math.floor(bytes.length / 2) }, (_, index) => bytes.readInt16LE(index * 2))
}
