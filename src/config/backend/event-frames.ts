import { createParser } from 'eventsource-parser'

export interface EventFrame {
  /** Null for an event without a name. */
  event: string | null
  /** Never empty. */
  data: string
}

/**
 * Reads server-sent events out of a body that arrives in pieces of any size, and tells whether the stream was
 * closed with "[DONE]". A last event without its empty line is dropped. The body is released on every way out.
 */
export async function readFrames(
  body: ReadableStream<Uint8Array>,
  onFrame: (frame: EventFrame) => void,
): Promise<boolean> {
  let isDone = false
  const parser = createParser({
    onEvent: ({ event, data: paddedData }) => {
      const data = paddedData.trim()
      if (data === '[DONE]') isDone = true
      if (!isDone && data) onFrame({ event: event ? nameOf(event) : null, data })
    },
  })
  const reader = body.getReader()
  const decoder = new TextDecoder()
  try {
    for (;;) {
      const { done, value } = await reader.read()
      if (done) return false
      parser.feed(decoder.decode(value, { stream: true }))
      if (isDone) return true
    }
  } finally {
    await reader.cancel().catch(() => {})
  }
}

/** "message" is what an event without a name is called. */
function nameOf(event: string) {
  const name = event.trim()
  return name === '' || name === 'message' ? null : name
}
