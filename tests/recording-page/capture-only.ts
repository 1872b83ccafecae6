const PROCESSOR = `
  registerProcessor('capture-only', class extends AudioWorkletProcessor {
    samples = []
    process([[block]]) {
      if (block) this.samples.push(...block)
      if (this.samples.length >= sampleRate / 20) {
        this.port.postMessage(Float32Array.from(this.samples))
        this.samples = []
      }
      return true
    }
  })`

/** The reference for what a recording costs: the page gets the microphone's audio 20 times a second and drops it. */
export async function captureOnly() {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const context = new AudioContext()
  await context.audioWorklet.addModule(`data:text/javascript,${encodeURIComponent(PROCESSOR)}`)
  const node = new AudioWorkletNode(context, 'capture-only')
  let chunks = 0
  node.port.addEventListener('message', () => (chunks += 1))
  node.port.start()
  new MediaStreamAudioSourceNode(context, { mediaStream: stream }).connect(node).connect(context.destination)
  return () => chunks
}
