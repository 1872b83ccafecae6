import { bytesIn, upTo, without, tidy, type PlacedAudio, type Stretch } from './stretches'

/**
 * Recorded bytes that the storage has not confirmed, oldest first. What was offered to the storage once stays as
 * it was until it is confirmed: the storage may hold it already, even if its answer was lost.
 */
export class PendingAudio {
  #chunks: Uint8Array<ArrayBuffer>[] = []
  /** Where the bytes belong in the recording. What was dropped leaves a gap. */
  #stretches: Stretch[] = [{ from: 0, to: 0 }]
  /** The first chunk is a piece that was offered. */
  #isFirstOffered = false

  /**
   * Audio of an earlier page, of which the storage may hold another piece already. Of less than the stretches tell, the
   * end is missing.
   */
  static offered(bytes: Uint8Array<ArrayBuffer>, stretches: Stretch[], pieceBytes: number) {
    const audio = new PendingAudio()
    audio.#stretches = without(stretches, bytes.length, Infinity)
    audio.#beginWith(bytes, pieceBytes)
    return audio
  }

  get bytes() {
    return bytesIn(this.#stretches)
  }

  get stretches() {
    return this.#stretches
  }

  /** The place in the recording where more begins. */
  get end() {
    return this.#stretches.at(-1)?.to ?? 0
  }

  bytesUpTo(place: number) {
    return bytesIn(upTo(this.#stretches, place))
  }

  append(chunk: Uint8Array<ArrayBuffer>) {
    const last = this.#stretches.at(-1)
    if (chunk.length === 0 || !last) return
    this.#chunks.push(chunk)
    this.#stretches = [...this.#stretches.slice(0, -1), { from: last.from, to: last.to + chunk.length }]
  }

  /** What came before all this and was offered, too. */
  prepend(bytes: Uint8Array<ArrayBuffer>, stretches: Stretch[], pieceBytes: number) {
    this.#stretches = tidy([...stretches, ...this.#stretches])
    this.#beginWith(joined([bytes, ...this.#chunks]), pieceBytes)
  }

  #beginWith(bytes: Uint8Array<ArrayBuffer>, offeredBytes: number) {
    this.#chunks = [bytes.subarray(0, offeredBytes), bytes.subarray(offeredBytes)]
    this.#isFirstOffered = true
  }

  /** What waits behind a place of the recording. */
  copyFrom(place: number) {
    const offset = this.bytesUpTo(place)
    return this.#copy(offset, this.bytes - offset)
  }

  /** What comes first behind a place of the recording, up to the next gap. */
  nextFrom(place: number, mostBytes: number): PlacedAudio | null {
    const stretch = this.#stretches.find(({ from, to }) => to > Math.max(from, place))
    if (!stretch) return null
    const from = Math.max(place, stretch.from)
    const length = Math.min(stretch.to - from, mostBytes)
    return { from, bytes: this.#copy(this.bytesUpTo(from), length) }
  }

  /** The first bytes as one piece. */
  offer(length: number): Uint8Array<ArrayBuffer> {
    const [first] = this.#chunks
    if (length === 0) return new Uint8Array()
    if (first?.length !== length) this.#chunks.unshift(joined(this.#take(0, length)))
    this.#isFirstOffered = true
    return this.#chunks[0] ?? new Uint8Array()
  }

  /** The storage holds the first bytes. */
  confirm(length: number) {
    const [first] = this.#chunks
    if (length >= (first?.length ?? 0)) this.#isFirstOffered = false
    this.#stretches = without(this.#stretches, 0, sizeOf(this.#take(0, length)))
  }

  /** Gives up the oldest bytes that were never offered, in whole samples. */
  dropOldest(length: number) {
    const wholeSamples = length + (length % 2)
    const [first] = this.#isFirstOffered ? this.#chunks : []
    const dropped = this.#take(first ? 1 : 0, wholeSamples)
    this.#stretches = without(this.#stretches, first?.length ?? 0, sizeOf(dropped))
  }

  #copy(offset: number, length: number) {
    const copied = new Uint8Array(length)
    let start = -offset
    for (const chunk of this.#chunks) {
      if (start >= length) break
      const end = start + chunk.length
      if (end > 0) copied.set(chunk.subarray(Math.max(0, -start), length - start), Math.max(0, start))
      start = end
    }
    return copied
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

function joined(chunks: Uint8Array[]) {
  const piece = new Uint8Array(sizeOf(chunks))
  let offset = 0
  for (const chunk of chunks) {
    piece.set(chunk, offset)
    offset += chunk.length
  }
  return piece
}
