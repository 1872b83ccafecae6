const LEVEL_ANALYSER_SIZE = 2_048

/** The latest sound of whatever is connected to its node, without a word from the audio thread. */
export function createLevelWindow(context: BaseAudioContext) {
  const node = new AnalyserNode(context, { fftSize: LEVEL_ANALYSER_SIZE })
  const samples = new Float32Array(LEVEL_ANALYSER_SIZE)
  return {
    node,
    /** The same array each time. */
    read() {
      node.getFloatTimeDomainData(samples)
      return samples
    },
  }
}
