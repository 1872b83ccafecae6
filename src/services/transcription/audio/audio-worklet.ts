// The bundler makes one script of the processor and what it imports, and serves it beside the pages.
// oxlint-disable-next-line import/default -- the bundler makes the address
import processorUrl from './audio-processor.worklet?worker&url'

type ProcessorMessage = { type: 'audioData'; data: ArrayBuffer } | { type: 'handedOver' }

/** Calls back with each chunk of 16 kHz PCM that the audio thread gathered from the node's input. */
export async function createPcmNode(context: AudioContext, onChunk: (chunk: ArrayBuffer) => void) {
  await context.audioWorklet.addModule(processorUrl)
  const node = new AudioWorkletNode(context, 'audio-processor')
  const waiting: (() => void)[] = []
  node.port.addEventListener('message', ({ data: message }: MessageEvent<ProcessorMessage>) => {
    if (message.type === 'audioData') onChunk(message.data)
    else waiting.shift()?.()
  })
  node.port.start()
  return {
    node,
    whenHandedOver: (run: () => void) => {
      waiting.push(run)
      // oxlint-disable-next-line unicorn/require-post-message-target-origin -- a port has one other end
      node.port.postMessage('')
    },
    /** Nothing more comes, and nobody waits for it. */
    close: () => {
      node.port.close()
      for (const run of waiting.splice(0)) run()
    },
  }
}

/** The platform only runs nodes that lead to its output. */
export function connectSilently(node: AudioNode) {
  const silence = new GainNode(node.context, { gain: 0 })
  node.connect(silence).connect(node.context.destination)
  return silence
}
