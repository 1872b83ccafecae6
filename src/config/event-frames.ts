/**
 * Server-sent events, cut out of a body that arrives in pieces of any size. A frame ends with an empty line;
 * "[DONE]" ends the stream.
 */

export interface EventFrame {
  /** Null for an event without a name. */
  event: string | null
  /** Never empty. */
  data: string
}

const FRAME_END = '\n\n'

/** Whether the stream was closed with "[DONE]". The body is released on every way out. */
export async function readFrames(
  body: ReadableStream<Uint8Array>,
  onFrame: (frame: EventFrame) => void,
): Promise<boolean> {
  const reader = body.getReader()
  const decoder = new TextDecoder()
  let waiting = ''
  try {
    for (;;) {
      const { done, value } = await reader.read()
      if (done) return false
      const searchFrom = Math.max(0, waiting.length - 1)
      waiting += decoder.decode(value, { stream: true })
      let start = 0
      let end = waiting.indexOf(FRAME_END, searchFrom)
      while (end >= 0) {
        const frame = parseFrame(waiting.slice(start, end))
        if (frame?.data === '[DONE]') return true
        if (frame) onFrame(frame)
        start = end + FRAME_END.length
        end = waiting.indexOf(FRAME_END, start)
      }
      waiting = waiting.slice(start)
    }
  } finally {
    await reader.cancel().catch(() => {})
  }
}

function parseFrame(text: string): EventFrame | null {
  let event: string | null = null
  const data: string[] = []
  for (const line of text.split('\n')) {
    if (line.startsWith('data:')) data.push(line.slice('data:'.length).trim())
    else if (line.startsWith('event:')) event = line.slice('event:'.length).trim()
  }
  const joined = data.join('\n')
  return joined === '' ? null : { event: event === 'message' ? null : event, data: joined }
}
