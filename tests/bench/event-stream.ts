/*
 * Compares the speed of `readFrames` with that of eventsource-parser on the same stream of
 * server-sent events. The bytes are prepared once and cut into pieces without regard to events or
 * characters, as a network would do. Both readers count what they get, and `check` rejects a run
 * that lost or added an event.
 */
import { createParser } from 'eventsource-parser'
import { readFrames } from '../../src/config/backend/event-frames.ts'
import { compare, LEVEL } from './support/compare.ts'

const EVENTS = 60_000
const PIECE_BYTES = 1_400

const frames = Array.from({ length: EVENTS }, (_, index) =>
  index % 50 === 0
    ? `event: progress\ndata: {"step":${index},"label":"Reading the visit"}\n\n`
    : `data: {"token":"word ${index} é "}\n\n`,
)
const bytes = new TextEncoder().encode(`${frames.join('')}data: [DONE]\n\n`)
const pieces = Array.from({ length: Math.ceil(bytes.length / PIECE_BYTES) }, (_, index) =>
  bytes.subarray(index * PIECE_BYTES, (index + 1) * PIECE_BYTES),
)

/**
 * A stream can be read only once, so each run gets a new one over the same pieces.
 */
const streamOf = () =>
  new ReadableStream<Uint8Array>({
    start(controller) {
      for (const piece of pieces) controller.enqueue(piece)
      controller.close()
    },
  })

async function readOurs() {
  let count = 0
  await readFrames(streamOf(), () => (count += 1))
  check(count)
}

async function readReference() {
  let count = 0
  const parser = createParser({ onEvent: ({ data }) => (count += data === '[DONE]' ? 0 : 1) })
  const decoder = new TextDecoder()
  const reader = streamOf().getReader()
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    // "é" takes two bytes and may be cut between pieces; `stream: true` keeps the first byte until
    // the next piece brings the second.
    parser.feed(decoder.decode(piece.value, { stream: true }))
  }
  check(count)
}

function check(count: number) {
  if (count !== EVENTS) throw new Error(`${count} of ${EVENTS} events arrived`)
}

const ratio = await compare(
  `${EVENTS} events, ${(bytes.length / 1_000_000).toFixed(1)} MB in pieces of ${PIECE_BYTES} bytes`,
  readOurs,
  'eventsource-parser',
  readReference,
)
if (ratio > LEVEL) process.exitCode = 1
