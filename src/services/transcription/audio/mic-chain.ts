import { pause, type Clock } from '@/utils/waiting'
import { connectSilently, createPcmNode } from './audio-worklet'
import { createLevelWindow } from './level-window'
import { LEAST_CHUNK_SAMPLES, peakLevel, pcmDurationMs, resampledLength, rmsLevel, writePcm16 } from './pcm'

const MIC_GAIN = 20
const MIC_COMPRESSOR = { threshold: -20, knee: 6, ratio: 12, attack: 0.003, release: 0.1 }
const FALLBACK_BLOCK_FRAMES = 4_096

/** Gets each chunk of PCM with its duration and the peak of the raw microphone signal, 0 to 1. */
export type OnMicChunk = (chunk: ArrayBuffer, durationMs: number, inputPeak: number) => void

export interface MicChain {
  /** Ends the callbacks. Context and stream stay the caller's. */
  cleanup: () => void
  /** Whatever else is connected here is added to the microphone. */
  input: AudioNode
  /** How loud the microphone is now. */
  readInputLevel: () => number
  /** Runs it when the page, which may have been busy, has got every chunk that was heard until now. */
  whenHandedOver: (run: () => void) => void
}

const LAST_CHUNKS_LIMIT_MS = 5_000

/** Wait for it before a microphone is closed: the last words may still be on their way. */
export const lastChunks = (handedOver: Promise<void>, clock: Clock) =>
  Promise.race([handedOver, pause(LAST_CHUNKS_LIMIT_MS, clock)])

/** Amplifies and evens out a microphone for the speech service, and measures its raw signal. */
export async function createMicChain(
  context: AudioContext,
  stream: MediaStream,
  onChunk: OnMicChunk,
): Promise<MicChain> {
  try {
    return await createWorkletChain(context, stream, onChunk)
  } catch {
    return createFallbackChain(context, stream, onChunk)
  }
}

async function createWorkletChain(context: AudioContext, stream: MediaStream, onChunk: OnMicChunk) {
  const level = createLevelWindow(context)
  const {
    node: worklet,
    whenHandedOver,
    close,
  } = await createPcmNode(context, (chunk) =>
    onChunk(chunk, pcmDurationMs(chunk.byteLength / 2), peakLevel(level.read())),
  )
  const source = new MediaStreamAudioSourceNode(context, { mediaStream: stream })
  const gain = new GainNode(context, { gain: MIC_GAIN })
  const compressor = new DynamicsCompressorNode(context, MIC_COMPRESSOR)
  source.connect(level.node)
  source.connect(gain).connect(compressor).connect(worklet)
  const silence = connectSilently(worklet)
  return {
    cleanup() {
      close()
      for (const node of [source, gain, compressor, worklet, level.node, silence]) node.disconnect()
    },
    input: worklet,
    readInputLevel: () => rmsLevel(level.read()) * MIC_GAIN,
    whenHandedOver,
  }
}

/** Browsers take powers of two. Some microphones give so many samples a second that the usual block is too short. */
export function fallbackBlockFrames(sampleRate: number) {
  let frames = FALLBACK_BLOCK_FRAMES
  while (resampledLength(frames, sampleRate) < LEAST_CHUNK_SAMPLES) frames *= 2
  return frames
}

/** For browsers where the audio thread runs no code of ours: the page's own thread cuts the chunks. */
function createFallbackChain(context: AudioContext, stream: MediaStream, onChunk: OnMicChunk): MicChain {
  let level = 0
  const source = new MediaStreamAudioSourceNode(context, { mediaStream: stream })
  const processor = context.createScriptProcessor(fallbackBlockFrames(context.sampleRate), 1, 1)
  const hear = ({ inputBuffer }: AudioProcessingEvent) => {
    const block = inputBuffer.getChannelData(0)
    level = rmsLevel(block)
    const chunk = new Int16Array(resampledLength(block.length, context.sampleRate))
    writePcm16(block, context.sampleRate, chunk, 0)
    onChunk(chunk.buffer, pcmDurationMs(chunk.length), peakLevel(block))
  }
  processor.addEventListener('audioprocess', hear)
  source.connect(processor)
  const silence = connectSilently(processor)
  return {
    cleanup() {
      processor.removeEventListener('audioprocess', hear)
      for (const node of [processor, silence, source]) node.disconnect()
    },
    input: processor,
    readInputLevel: () => level,
    whenHandedOver: (run) => run(),
  }
}
