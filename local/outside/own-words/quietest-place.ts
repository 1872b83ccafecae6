/** The frame in the middle of the quietest three after `from`: there lies a gap between words, if any. */
export function quietestPlace(frames: Float32Array[], from: number): number {
  const loudness = frames.map((frame) => frame.reduce((sum, sample) => sum + sample ** 2, 0))
  const around = loudness.map((_, index) => loudness.slice(index - 1, index + 2).reduce((a, b) => a + b, 0))
  return around.indexOf(Math.min(...around.slice(from, -1)), from)
}
