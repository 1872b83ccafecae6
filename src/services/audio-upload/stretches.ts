/** A part of a recording, in bytes from its beginning. */
export interface Stretch {
  from: number
  to: number
}

export interface PlacedAudio {
  from: number
  bytes: Uint8Array<ArrayBuffer>
}

export const bytesIn = (stretches: Stretch[]) => stretches.reduce((sum, { from, to }) => sum + to - from, 0)

/** Joins neighbours and drops what is empty. The last stretch stays in any case: it tells where more begins. */
export function tidy(stretches: Stretch[]) {
  const tidied: Stretch[] = []
  for (const { from, to } of stretches) {
    const last = tidied.at(-1)
    if (last?.to === from || last?.to === last?.from) tidied.pop()
    tidied.push({ from: last?.to === from ? last.from : from, to })
  }
  return tidied
}

export const upTo = (stretches: Stretch[], end: number) =>
  tidy(stretches.map(({ from, to }) => ({ from: Math.min(from, end), to: Math.min(to, end) })))

/** Takes out some of the bytes, counted without the gaps. */
export function without(stretches: Stretch[], offset: number, length: number): Stretch[] {
  let passed = 0
  const left = stretches.flatMap(({ from, to }) => {
    const placeOf = (place: number) => Math.min(to, Math.max(from, from + place - passed))
    const parts = [
      { from, to: placeOf(offset) },
      { from: placeOf(offset + length), to },
    ]
    passed += to - from
    return parts
  })
  return tidy(left)
}

/**
 * The audio of the stretches without their gaps, or null when some of it is missing. The pieces come in their order; of
 * two that hold the same place, the later one is right.
 */
export function assemble(stretches: Stretch[], pieces: PlacedAudio[]) {
  const whole = new Uint8Array(bytesIn(stretches))
  let offset = 0
  for (const { from, to } of stretches) {
    let foundUpTo = from
    for (const piece of pieces) {
      const start = Math.max(from, piece.from)
      const end = Math.min(to, piece.from + piece.bytes.length)
      if (start >= end) continue
      whole.set(piece.bytes.subarray(start - piece.from, end - piece.from), offset + start - from)
      if (start <= foundUpTo) foundUpTo = Math.max(foundUpTo, end)
    }
    if (foundUpTo < to) return null
    offset += to - from
  }
  return whole
}
