import { expect, test, vi } from 'vitest'
import { readFrames, type EventFrame } from './event-frames'

const wire = [
  'data: {"token":"niño 👩‍⚕️"}\n\n',
  ': a comment\nid: 7\nevent: first\nevent: persisted \ndata:{"noteId":1}\n\n',
  'event: empty\ndata:\n\n\n',
  'event: message\ndata: two\ndata: lines\n\n',
  'data: [DONE]\n\ndata: too late\n\n',
].join('')

const events = [
  { event: null, data: '{"token":"niño 👩‍⚕️"}' },
  { event: 'persisted', data: '{"noteId":1}' },
  { event: null, data: 'two\nlines' },
]

async function read(pieces: Uint8Array[], onCancel = () => {}) {
  const frames: EventFrame[] = []
  const body = new ReadableStream<Uint8Array>({
    pull(controller) {
      const piece = pieces.shift()
      if (piece) controller.enqueue(piece)
      else controller.close()
    },
    cancel: onCancel,
  })
  const isDone = await readFrames(body, (frame) => frames.push(frame))
  return { frames, isDone }
}

test.each([
  ['LF', wire],
  ['CR LF', wire.replaceAll('\n', '\r\n')],
])('a body with lines that end with %s gives the same events wherever it is cut', async (_, text) => {
  const bytes = new TextEncoder().encode(text)
  for (let cut = 0; cut <= bytes.length; cut += 1) {
    expect(await read([bytes.subarray(0, cut), bytes.subarray(cut)])).toEqual({
      frames: events,
      isDone: true,
    })
  }
  const single = [...bytes].map((byte) => Uint8Array.of(byte))
  expect(await read(single)).toEqual({ frames: events, isDone: true })
})

test('a frame that is never closed is not delivered, and the end is known to be early', async () => {
  expect(await read([new TextEncoder().encode('data: whole\n\ndata: half\n')])).toEqual({
    frames: [{ event: null, data: 'whole' }],
    isDone: false,
  })
})

test('the body is released at "[DONE]", although more would come', async () => {
  const onCancel = vi.fn()
  const piece = new TextEncoder().encode('data: [DONE]\n\n')
  await read([piece, piece, piece], onCancel)
  expect(onCancel).toHaveBeenCalledOnce()
})
