/** A pipe cuts what it carries wherever it likes. Gives the function that takes its pieces. */
export function splitIntoChunks(chunkBytes: number, onChunk: (chunk: Uint8Array) => void) {
  let chunk = new Uint8Array(chunkBytes)
  let filled = 0
  return (piece: Uint8Array) => {
    let rest = piece
    while (rest.length > 0) {
      const part = rest.subarray(0, chunkBytes - filled)
      chunk.set(part, filled)
      filled += part.length
      rest = rest.subarray(part.length)
      if (filled < chunkBytes) return
      onChunk(chunk)
      chunk = new Uint8Array(chunkBytes)
      filled = 0
    }
  }
}
