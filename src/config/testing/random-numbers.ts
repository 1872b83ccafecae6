/** Always the same numbers for a seed, each below the limit that is asked for. */
export function randomNumbers(seed: number) {
  let state = seed * 2_654_435_761
  return (below: number) => {
    state = (Math.imul(state ^ (state >>> 15), 2_246_822_519) + 0x9e_37_79_b9) | 0
    return ((state ^ (state >>> 13)) >>> 0) % below
  }
}
