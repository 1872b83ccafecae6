/**
 * Recorded bytes that the storage has not confirmed, oldest first. What was offered to the storage once stays as
 * it was until it is confirmed: the storage may hold it already, even if its answer was lost.
 */
export class PendingAudio {
  #chunks: Uint8Array<ArrayBuffer>[] = []
  #bytes = 0
  /** The first chunk is a piece that was offered. */
  #isFirstOffered = false

  /** Audio of which the storage may hold some already. */
  static offered(bytes: Uint8Array<ArrayBuffer>) {
    const audio = new PendingAudio()
    audio.append(bytes)
    audio.offer(bytes.length)
    return audio
  }

  get bytes() {
    return this.#bytes
  }

  append(chunk: Uint8Array<ArrayBuffer>) {
    if (chunk.length === 0) return
    this.#chunks.push(chunk)
    this.#bytes += chunk.length
  }

  copy() {
    return joined(this.#chunks, this.#bytes)
  }

  /** The first bytes as one piece. */
  offer(length: number): Uint8Array<ArrayBuffer> {
    const [first] = this.#chunks
    if (length === 0) return new Uint8Array()
    if (first?.length !== length) this.#chunks.unshift(joined(this.#take(0, length), length))
    this.#isFirstOffered = true
    return this.#chunks[0] ?? new Uint8Array()
  }

  /** The storage holds the first bytes. */
  confirm(length: number) {
    const [first] = this.#chunks
    if (length >= (first?.length ?? 0)) this.#isFirstOffered = false
    this.#bytes -= sizeOf(this.#take(0, length))
  }

  /** Gives up the oldest bytes that were never offered, in whole samples. */
  dropOldest(length: number) {
    const wholeSamples = length + (length % 2)
    this.#bytes -= sizeOf(this.#take(this.#isFirstOffered ? 1 : 0, wholeSamples))
  }

  /** Removes bytes from the start of a chunk on. */
  #take(index: number, length: number) {
    let end = index
    let left = length
    for (let next = this.#chunks[end]; next && next.length <= left; next = this.#chunks[end]) {
      left -= next.length
      end += 1
    }
    const taken = this.#chunks.splice(index, end - index)
    const cut = this.#chunks[index]
    if (cut && left > 0) {
      taken.push(cut.subarray(0, left))
      this.#chunks[index] = cut.subarray(left)
    }
    return taken
  }
}

const sizeOf = (chunks: Uint8Array[]) => chunks.reduce((sum, { length }) => sum + length, 0)

function joined(chunks: Uint8Array[], length: number) {
  const piece = new Uint8Array(length)
  let offset = 0
  for (const chunk of chunks) {
    piece.set(chunk, offset)
    offset += chunk.length
  }
  return piece
}
