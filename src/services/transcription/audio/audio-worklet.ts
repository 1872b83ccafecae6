// The bundler makes one script of the processor and what it imports, and serves it beside the pages.
// oxlint-disable-next-line import/default -- the bundler makes the address
import processorUrl from './audio-processor.worklet?worker&url'

/** Calls back with each chunk of 16 kHz PCM that the audio thread gathered from the node's input. */
export async function createPcmNode(context: AudioContext, onChunk: (chunk: ArrayBuffer) => void) {
  await context.audioWorklet.addModule(processorUrl)
  const node = new AudioWorkletNode(context, 'audio-processor')
  node.port.addEventListener('message', ({ data }: MessageEvent<{ type: string; data: ArrayBuffer }>) => {
    if (data.type === 'audioData') onChunk(data.data)
  })
  node.port.start()
  return node
}

/** The platform only runs nodes that lead to its output. */
export function connectSilently(node: AudioNode) {
  const silence = new GainNode(node.context, { gain: 0 })
  node.connect(silence).connect(node.context.destination)
  return silence
}
