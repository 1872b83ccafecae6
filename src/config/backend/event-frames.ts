/**
 * Server-sent events, cut out of a body that arrives in pieces of any size. A frame is some `event:` and `data:`
 * lines and ends with an empty one; "[DONE]" ends the stream. A last frame without its empty line is dropped.
 */

export interface EventFrame {
  /** Null for an event without a name. */
  event: string | null
  /** Never empty. */
  data: string
}

/** Whether the stream was closed with "[DONE]". The body is released on every way out. */
export async function readFrames(
  body: ReadableStream<Uint8Array>,
  onFrame: (frame: EventFrame) => void,
): Promise<boolean> {
  const reader = body.getReader()
  const decoder = new TextDecoder()
  const isLastPiece = frameCutter(onFrame)
  try {
    for (;;) {
      const { done, value } = await reader.read()
      if (done) return false
      if (isLastPiece(decoder.decode(value, { stream: true }))) return true
    }
  } finally {
    await reader.cancel().catch(() => {})
  }
}

/** Takes the text piece by piece and tells whether it has seen "[DONE]". */
function frameCutter(onFrame: (frame: EventFrame) => void) {
  let openLine = ''
  let openFrame: { event: string | null; data: string | null } = { event: null, data: null }

  return (piece: string): boolean => {
    const text = openLine + piece
    let { event, data } = openFrame
    let start = 0
    for (let end = text.indexOf('\n'); end >= 0; end = text.indexOf('\n', start)) {
      if (end > start) {
        if (isDataLine(text, start)) {
          const value = trimmed(text, start + 'data:'.length, end)
          data = data === null ? value : `${data}\n${value}`
        } else if (text.startsWith('event:', start)) {
          event = trimmed(text, start + 'event:'.length, end)
          if (event === 'message') event = null
        }
        start = end + 1
        if (text[start] !== '\n') continue
      }
      start += 1
      if (data === '[DONE]') return true
      if (data) onFrame({ event, data })
      event = null
      data = null
    }
    openLine = text.slice(start)
    openFrame = { event, data }
    return false
  }
}

/** Character by character: `startsWith` would take a fifth of the whole reading time. */
const isDataLine = (text: string, at: number) =>
  text[at] === 'd' &&
  text[at + 1] === 'a' &&
  text[at + 2] === 't' &&
  text[at + 3] === 'a' &&
  text[at + 4] === ':'

function trimmed(text: string, start: number, end: number) {
  while (text.charCodeAt(start) <= 32 && start < end) start += 1
  while (text.charCodeAt(end - 1) <= 32 && start < end) end -= 1
  return text.slice(start, end)
}
