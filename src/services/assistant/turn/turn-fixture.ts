import { vi } from 'vitest'
import { readFrames } from '@/config/backend/event-frames'
import { awaitUser, markSignedIn, userArrived } from '@/services/auth'
import { createEmptyTurn } from './chat-turn'
import { createTurnEngine, type TurnRequest } from './turn-engine'
import type { TurnEffects } from './turn-effects'

export type SentFrame = readonly [event: string | null, data: unknown]

export const token = (text: string, seq: number): SentFrame => [null, { token: text, seq }]

export const DONE: SentFrame = [
  'done',
  {
    usage: { input_tokens: 1, cached_input_tokens: 0, output_tokens: 1, cost_usd: 0 },
    finish_reason: 'complete',
    elapsed_ms: 900,
    steps_count: 1,
  },
]

const encoder = new TextEncoder()
const written = ([event, data]: SentFrame) =>
  encoder.encode(`${event ? `event: ${event}\n` : ''}data: ${JSON.stringify(data)}\n\n`)

/** A stream that a test feeds by hand. An aborted request breaks it, as in a browser. */
export function openStream(signal: AbortSignal) {
  let output: ReadableStreamDefaultController<Uint8Array> | undefined
  const body = new ReadableStream<Uint8Array>({ start: (controller) => void (output = controller) })
  const finish = (how: (output: ReadableStreamDefaultController<Uint8Array>) => void) => () => {
    if (output) how(output)
    output = undefined
  }
  const breakOff = finish((output) => output.error(new TypeError('network error')))
  signal.addEventListener('abort', breakOff)
  return {
    answer: new Response(body),
    send: (...frames: readonly SentFrame[]) => frames.forEach((frame) => output?.enqueue(written(frame))),
    end: finish((output) => output.close()),
    breakOff,
  }
}

/** An engine whose chat settles at once. */
export function startEngine(changed: Partial<TurnEffects> = {}) {
  const effects = {
    isOnline: () => true,
    newestMessage: () => undefined,
    async readAnswer({ body }: Response, onFrame) {
      if (body) await readFrames(body, onFrame)
    },
    requestStop: vi.fn(() => Promise.resolve()),
    reportInvalid: vi.fn(),
    nameChat: vi.fn(),
    refreshMemory: vi.fn(),
    refreshWrittenFiles: vi.fn(),
    refreshPatientFiles: vi.fn(),
    settleChat: vi.fn((_: number, isCurrent: () => boolean) => Promise.resolve(isCurrent())),
    isStillAnswering: vi.fn(() => false),
    showSettledChat: vi.fn(),
    refreshLeftChat: vi.fn(),
    ...changed,
  } satisfies TurnEffects
  return { effects, ...createTurnEngine(effects) }
}

export const request = (given: Partial<TurnRequest> = {}): TurnRequest => ({
  chatId: 7,
  turn: createEmptyTurn('How is she?'),
  send: () => Promise.resolve(new Response('')),
  mode: { depth: 'quick', evidence: false },
  savesFiles: false,
  ...given,
})

export function signIn(userId: number) {
  awaitUser()
  markSignedIn()
  userArrived(userId)
}
