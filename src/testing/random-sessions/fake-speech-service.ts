import { vi } from 'vitest'
import { browser, WORD_MS } from './fake-browser'

const CHUNK_BYTES = WORD_MS * 32
/** Browser and system take so much before a dead connection shows. */
const HIDDEN_BYTES = 230_000
const LIFETIME_MS = 10_800_000
/** The first words of a turn come early, then nothing before a pause. Somebody who speaks on is cut short. */
const EARLY_WORDS = 3
const WORDS_A_TURN = 10_000 / WORD_MS
/** In pieces of silence. */
const SHORT_PAUSE = 2
const LONG_PAUSE = 4

type Line = 'good' | 'dead'

interface SpokenWord {
  word: number
  text: string
  end: number
}

/** What the next connections meet, and what all of them do from now on. */
export const speech = {
  answerMs: 400,
  beginMs: 50,
  connections: new Set<FakeConnection>(),
  opened: 0,
  /** Every word that some page got to know. */
  told: new Set<number>(),
}

/** One connection, which answers as late and as sparsely as the service says of itself. */
class FakeConnection extends EventTarget {
  readyState = 0
  line: Line = 'good'
  #lostBytes = 0
  #heardMs = 0
  #turn: SpokenWord[] = []
  #order = 0
  #quietChunks = 0
  /** Answers keep their order. */
  #toldAt = 0

  constructor() {
    super()
    speech.connections.add(this)
    speech.opened += 1
    browser.window.after(speech.beginMs, () => {
      if (!browser.isOnline) return this.drop()
      if (this.readyState === 3) return undefined
      this.readyState = 1
      return this.#tell({ type: 'Begin', expires_at: (browser.clock.now() + LIFETIME_MS) / 1_000 })
    })
  }

  get bufferedAmount() {
    return Math.max(0, this.#lostBytes - HIDDEN_BYTES)
  }

  send(message: string | ArrayBuffer) {
    // Nothing that comes after a gap would ever be heard, on either side.
    if (!browser.isOnline) this.line = 'dead'
    if (this.line === 'dead') {
      this.#lostBytes += typeof message === 'string' ? 0 : message.byteLength
      return
    }
    if (typeof message !== 'string') this.#hear(new Int16Array(message)[0] ?? 0, message.byteLength)
    else if (/"(Terminate|ForceEndpoint)"/.test(message)) this.#endTurn()
    if (typeof message === 'string' && message.includes('"Terminate"')) this.#tell({ type: 'Termination' })
  }

  #hear(word: number, bytes: number) {
    this.#heardMs += (bytes / CHUNK_BYTES) * WORD_MS
    this.#quietChunks = word > 0 ? 0 : this.#quietChunks + 1
    if (word > 0) this.#turn.push({ word, text: `w${word}`, end: this.#heardMs })
    const isNews = word > 0 ? this.#turn.length === EARLY_WORDS : this.#quietChunks === SHORT_PAUSE
    if (this.#turn.length >= WORDS_A_TURN || this.#quietChunks === LONG_PAUSE) this.#endTurn()
    else if (isNews) this.#tellTurn(false)
  }

  #endTurn() {
    this.#tellTurn(true)
    this.#turn = []
  }

  #tellTurn(isOver: boolean) {
    if (this.#turn.length === 0) return
    const transcript = this.#turn.map(({ text }) => text).join(' ')
    const speaker_label = this.#turn.length > EARLY_WORDS ? 'A' : 'PENDING'
    const turn = { transcript, words: [...this.#turn], end_of_turn: isOver, turn_order: this.#order }
    this.#tell({ type: 'Turn', speaker_label, ...turn })
    if (isOver) this.#order += 1
  }

  #tell(message: { type: string; words?: SpokenWord[] } & Record<string, unknown>) {
    const { clock, window } = browser
    this.#toldAt = Math.max(this.#toldAt, clock.now() + speech.answerMs)
    window.after(this.#toldAt - clock.now(), () => {
      if (!browser.isOnline) this.line = 'dead'
      if (this.readyState !== 1 || this.line === 'dead') return
      for (const { word } of message.words ?? []) speech.told.add(word)
      this.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(message) }))
    })
  }

  drop() {
    if (this.readyState === 3) return
    this.close()
    this.dispatchEvent(Object.assign(new Event('close'), { code: 1006, reason: '' }))
  }

  close() {
    this.readyState = 3
    speech.connections.delete(this)
  }
}

vi.stubGlobal('WebSocket', FakeConnection)
