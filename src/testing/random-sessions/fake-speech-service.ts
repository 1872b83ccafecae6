import { vi } from 'vitest'
import { browser, WORD_MS } from './fake-browser'

const CHUNK_BYTES = WORD_MS * 32
/** Browser and system take so much before a dead line shows. */
const HIDDEN_BYTES = 230_000
const WORDS_A_TURN = 4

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
  /** Every word that some page got to know. */
  told: new Set<number>(),
}

/** One connection, which answers each word that it hears. */
class FakeConnection extends EventTarget {
  readyState = 0
  line: Line = 'good'
  #lostBytes = 0
  #heardMs = 0
  #turn: SpokenWord[] = []
  #quietChunks = 0
  /** Answers keep their order. */
  #toldAt = 0

  constructor() {
    super()
    speech.connections.add(this)
    browser.window.after(speech.beginMs, () => {
      if (!browser.isOnline) return this.drop()
      if (this.readyState === 3) return undefined
      this.readyState = 1
      return this.#tell({ type: 'Begin' })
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
    else if (message.includes('"Terminate"')) {
      this.#endTurn()
      this.#tell({ type: 'Termination' })
    }
  }

  #hear(word: number, bytes: number) {
    this.#heardMs += (bytes / CHUNK_BYTES) * WORD_MS
    this.#quietChunks = word > 0 ? 0 : this.#quietChunks + 1
    if (word > 0) {
      this.#turn.push({ word, text: `w${word}`, end: this.#heardMs })
      this.#tellTurn(false)
    }
    if (this.#turn.length >= WORDS_A_TURN || this.#quietChunks === 2) this.#endTurn()
  }

  #endTurn() {
    if (this.#turn.length > 0) this.#tellTurn(true)
    this.#turn = []
  }

  #tellTurn(isOver: boolean) {
    const transcript = this.#turn.map(({ text }) => text).join(' ')
    this.#tell({ type: 'Turn', transcript, words: [...this.#turn], end_of_turn: isOver })
  }

  #tell(message: { type: string; words?: SpokenWord[]; transcript?: string; end_of_turn?: boolean }) {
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
