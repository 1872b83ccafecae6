/** What we call of the package, which brings no types of its own. */
declare module 'sherpa-onnx-node' {
  type Sound = { samples: Float32Array; sampleRate: number }

  type RecogniserSettings = {
    modelConfig: {
      moonshine: { encoder: string; mergedDecoder: string }
      tokens: string
      numThreads: number
    }
  }

  type VadSettings = {
    sileroVad: {
      model: string
      threshold: number
      minSpeechDuration: number
      minSilenceDuration: number
      maxSpeechDuration: number
      windowSize: number
    }
    sampleRate: number
    numThreads: number
  }

  class OfflineRecognizer {
    static createAsync(settings: RecogniserSettings): Promise<OfflineRecognizer>
    createStream(): { acceptWaveform(sound: Sound): void }
    decodeAsync(stream: ReturnType<OfflineRecognizer['createStream']>): Promise<{ text: string }>
  }

  class Vad {
    constructor(settings: VadSettings, bufferSeconds: number)
    acceptWaveform(samples: Float32Array): void
    isDetected(): boolean
    isEmpty(): boolean
    pop(): void
    reset(): void
  }

  const sherpa: { OfflineRecognizer: typeof OfflineRecognizer; Vad: typeof Vad }
  export default sherpa
}
