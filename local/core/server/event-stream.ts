import { setTimeout as sleep } from 'node:timers/promises'
import type { Call } from './call.ts'

/**
 * An event stream answers a POST. The work behind it goes on when the client has left, at the same pace, so what
 * it would have stored is stored.
 */
export type Frames = {
  /** Sends one frame: `send({ token })` or `send('persisted', { noteId })`. Waits its turn first. */
  send: (...frame: [data: unknown] | [event: string, data: unknown]) => Promise<void>
  /** Loses the connection; later frames go nowhere. */
  cut: () => void
  /** Ends the stream without `[DONE]`. */
  endSilently: () => void
}

/** `name` (such as `chats/12`) is where a test can push frames of its own. */
export function eventStream(call: Call, name: string, write: (frames: Frames) => Promise<void>): Response {
  const { world, context, rule } = call
  const { signal } = world.lifetime
  const pace = rule?.pace_ms ?? world.settings.pace_ms
  const encoder = new TextEncoder()
  let framesLeft = rule?.cut_after ?? Infinity
  let output: ReadableStreamDefaultController<Uint8Array> | undefined

  const put = (text: string) => output?.enqueue(encoder.encode(text))
  const cut = () => {
    output = undefined
    context.env.outgoing.destroy()
  }
  const finish = (lastFrame: string) => {
    put(lastFrame)
    output?.close()
    output = undefined
  }
  const sendNow = (event: string | undefined, data: unknown) => {
    put(`${event ? `event: ${event}\n` : ''}data: ${JSON.stringify(data)}\n\n`)
    framesLeft -= 1
    if (framesLeft === 0) cut()
  }

  const frames: Frames = {
    async send(...frame) {
      await sleep(pace)
      // After a reset the work must not touch the new world, so it never gets past this line.
      if (signal.aborted) await new Promise(() => {})
      const [event, data] = frame.length === 2 ? frame : [undefined, frame[0]]
      sendNow(event, data)
    },
    cut,
    endSilently: () => finish(''),
  }

  const forget = world.connections.add(name, { send: sendNow, drop: cut })
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      output = controller
      void write(frames)
        .catch((error: unknown) => {
          console.error(`Event stream ${name} failed:`, error)
          cut()
        })
        .finally(() => {
          forget()
          finish('data: [DONE]\n\n')
        })
    },
    cancel() {
      output = undefined
    },
  })
  return new Response(body, {
    headers: { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-cache' },
  })
}
