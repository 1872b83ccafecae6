import type { RawData, WebSocket } from 'ws'
import type { Log } from './log.ts'
import type { Rule } from '../world/rules.ts'

// Stands for a lost connection: it can be seen, but not sent.
const CONNECTION_LOST = 1006

// A close frame holds at most 123 bytes of reason.
const LONGEST_REASON = 120

/** The message that a service sends before it closes with this code, if any. */
export type Farewell = (code: number, reason: string) => unknown

type Audio = { frames: number; bytes: number }

/** An open socket. The rules of tests already apply to it, and all that passes is logged. */
export class LocalSocket {
  readonly url: URL
  /** The scenario that a test asked for. */
  readonly script: string | undefined
  readonly #raw: WebSocket
  readonly #log: Log
  readonly #close: Rule['close']
  readonly #farewell: Farewell
  #messagesLeft: number
  #audio: Audio | undefined

  constructor(
    raw: WebSocket,
    url: URL,
    { rule, log, farewell }: { rule: Rule | undefined; log: Log; farewell: Farewell },
  ) {
    this.url = url
    this.script = rule?.script
    this.#raw = raw
    this.#log = log
    this.#close = rule?.close
    this.#farewell = farewell
    this.#messagesLeft = rule?.cut_after ?? Infinity
    this.onMessage((message) => this.#noteIncoming(message))
  }

  /** False from the moment that either side closes; messages may still come in after it. */
  get isOpen(): boolean {
    return this.#raw.readyState === this.#raw.OPEN
  }

  send(message: unknown): void {
    if (!this.isOpen) return
    this.#raw.send(JSON.stringify(message))
    this.#note('out', message)
    this.#messagesLeft -= 1
    if (this.#messagesLeft === 0) this.close(this.#close?.code ?? CONNECTION_LOST, this.#close?.reason)
  }

  close(code: number, reason = ''): void {
    const lastWords = this.#farewell(code, reason)
    if (lastWords !== undefined) this.send(lastWords)
    this.#note('out', { close: code, reason })
    if (code === CONNECTION_LOST) this.#raw.terminate()
    else this.#raw.close(code, reason.slice(0, LONGEST_REASON))
  }

  /** Text messages come as text, binary ones as bytes. */
  onMessage(listen: (message: string | Buffer) => void): void {
    this.#raw.on('message', (data: RawData, isBinary: boolean) => {
      const bytes = toBuffer(data)
      listen(isBinary ? bytes : bytes.toString())
    })
  }

  onClose(listen: () => void): void {
    this.#raw.on('close', listen)
  }

  /** Audio comes twenty times a second: frames in a row share one entry of the log. */
  #noteIncoming(message: string | Buffer): void {
    if (typeof message === 'string') return this.#note('in', parsed(message))
    if (!this.#audio) {
      const audio = { frames: 0, bytes: 0 }
      this.#note('in', audio)
      this.#audio = audio
    }
    this.#audio.frames += 1
    this.#audio.bytes += message.length
    return undefined
  }

  #note(direction: 'in' | 'out', data: unknown): void {
    this.#audio = undefined
    this.#log.add({ kind: 'socket', on: `SOCKET ${this.url.pathname}`, direction, data })
  }
}

function toBuffer(data: RawData): Buffer {
  if (Buffer.isBuffer(data)) return data
  return Array.isArray(data) ? Buffer.concat(data) : Buffer.from(data)
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
