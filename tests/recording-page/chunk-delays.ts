const STAMP_EVERY_MESSAGE = `
  const register = globalThis.registerProcessor
  globalThis.registerProcessor = (name, Processor) =>
    register(name, class extends Processor {
      constructor(options) {
        super(options)
        const { port } = this
        const post = port.postMessage.bind(port)
        port.postMessage = (message, transfer) => {
          post({ type: 'stamp', at: Date.now() })
          post(message, transfer)
        }
      }
    })`

/**
 * Notes for every chunk how long after the end of its last audio block it reached the page's thread, and how long
 * after it was handed to the socket. Call it before a recording starts.
 */
export function noteChunkDelays() {
  const delays = { toPageMs: [] as number[], toSocketMs: [] as number[] }
  let blockEndedAt = 0

  globalThis.AudioContext = class extends AudioContext {
    constructor(options?: AudioContextOptions) {
      super(options)
      const { audioWorklet } = this
      const addModule = audioWorklet.addModule.bind(audioWorklet)
      audioWorklet.addModule = async (address) => {
        await addModule(`data:text/javascript,${encodeURIComponent(STAMP_EVERY_MESSAGE)}`)
        await addModule(address)
      }
    }
  }

  globalThis.AudioWorkletNode = class extends AudioWorkletNode {
    constructor(context: BaseAudioContext, name: string) {
      super(context, name)
      this.port.addEventListener('message', ({ data }: MessageEvent<{ type: string; at: number }>) => {
        if (data.type !== 'stamp') return
        blockEndedAt = data.at
        delays.toPageMs.push(Date.now() - blockEndedAt)
      })
    }
  }

  globalThis.WebSocket = class extends WebSocket {
    override send(message: Parameters<WebSocket['send']>[0]) {
      super.send(message)
      if (typeof message !== 'string') delays.toSocketMs.push(Date.now() - blockEndedAt)
    }
  }
  return delays
}
