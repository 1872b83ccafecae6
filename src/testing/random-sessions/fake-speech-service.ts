import { vi } from 'vitest'
import { browser, WORD_MS } from './fake-browser'

/** Browser and system take so much before a dead connection shows. */
const HIDDEN_BYTES = 230_000
/** The first words of a turn come early, then nothing before a pause. Somebody who speaks on is cut short. */
const EARLY_WORDS = 3
const WORDS_A_TURN = 10_000 / WORD_MS
const SHORT_PAUSE_MS = 500
/** People answer sooner: their words come in one turn with the question. */
const TURN_SILENCE_MS = 768
const REVISION_EVERY_MS = 120_000

type Line = 'good' | 'dead'

interface SpokenWord {
  word: number
  text: string
  start: number
  end: number
}

interface Told {
  speaker_label: string
  words: (SpokenWord & { speaker: string })[]
}

/** What the next connections meet, and what all of them do from now on. */
export const speech = {
  answerMs: 400,
  beginMs: 50,
  /** How much faster than it was spoken it hears what has waited. */
  speed: Infinity,
  /** Pages replace a connection two minutes before its end. */
  lifetimeMs: 10_800_000,
  connections: new Set<FakeConnection>(),
  opened: 0,
  /** Every word that some page got to know. */
  told: new Set<number>(),
  /** What the network takes up. Speech needs 32. */
  bytesPerMs: Infinity,
  /** It has taken all that was sent before. */
  lineIsFreeAt: 0,
  /** Who says a word. Everybody has the same voice, unless somebody tells them apart here. */
  voices: new Map<number, number>(),
}

const voiceOf = ({ word }: SpokenWord) => speech.voices.get(word) ?? 0

function mostHeard<Heard>(heard: Heard[]) {
  const count = (one: Heard) => heard.filter((other) => other === one).length
  return heard.toSorted((one, other) => count(other) - count(one))[0]
}

/** One connection, which answers as late and as sparsely as the service says of itself. */
class FakeConnection extends EventTarget {
  readyState = 0
  line: Line = 'good'
  readonly #window = browser.window
  /** Sent, but not yet taken by the line. */
  #waitingBytes = 0
  #heardMs = 0
  #turn: SpokenWord[] = []
  #quietMs = 0
  /** In the order in which this connection got to know them. */
  #knownVoices: number[] = []
  #toldTurns: Told[] = []
  #revisedAtMs = 0
  #isReadyAt = 0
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
      return this.#tell({ type: 'Begin', expires_at: (browser.clock.now() + speech.lifetimeMs) / 1_000 })
    })
  }

  get bufferedAmount() {
    return Math.max(0, this.#waitingBytes - HIDDEN_BYTES)
  }

  send(message: string | ArrayBuffer) {
    // Nothing that comes after a gap would ever be heard, on either side.
    if (!browser.isOnline) this.line = 'dead'
    const bytes = typeof message === 'string' ? message.length : message.byteLength
    const isTakenAtOnce = speech.bytesPerMs === Infinity && speech.lineIsFreeAt <= browser.clock.now()
    if (this.line === 'good' && isTakenAtOnce) return this.#take(message)
    this.#waitingBytes += bytes
    if (this.line === 'dead') return undefined
    speech.lineIsFreeAt = Math.max(speech.lineIsFreeAt, browser.clock.now()) + bytes / speech.bytesPerMs
    return browser.window.after(speech.lineIsFreeAt - browser.clock.now(), () => {
      if (!browser.isOnline) this.line = 'dead'
      if (this.line === 'dead') return
      this.#waitingBytes -= bytes
      this.#take(message)
    })
  }

  #take(message: string | ArrayBuffer) {
    const now = browser.clock.now()
    const lengthMs = typeof message === 'string' ? 0 : message.byteLength / 32
    const isWaitedFor = this.#isReadyAt > now
    this.#isReadyAt = Math.max(this.#isReadyAt, now) + lengthMs / speech.speed
    if (isWaitedFor) browser.window.after(this.#isReadyAt - now, () => this.#work(message))
    else this.#work(message)
  }

  #work(message: string | ArrayBuffer) {
    if (typeof message !== 'string') this.#hear(new Int16Array(message)[0] ?? 0, message.byteLength)
    else if (/"(Terminate|ForceEndpoint)"/.test(message)) this.#endTurn()
    if (typeof message !== 'string' || !message.includes('"Terminate"')) return
    this.#revise()
    this.#tell({ type: 'Termination' })
  }

  #hear(word: number, bytes: number) {
    const start = this.#heardMs
    this.#heardMs += bytes / 32
    const quietBeforeMs = this.#quietMs
    this.#quietMs = word > 0 ? 0 : quietBeforeMs + bytes / 32
    const isQuietFor = (ms: number) => quietBeforeMs < ms && this.#quietMs >= ms
    // It rounds up, and real chunks have no whole milliseconds.
    if (word > 0) this.#turn.push({ word, text: `w${word}`, start, end: this.#heardMs + 0.9 })
    const isNews = word > 0 ? this.#turn.length === EARLY_WORDS : isQuietFor(SHORT_PAUSE_MS)
    if (this.#turn.length >= WORDS_A_TURN || isQuietFor(TURN_SILENCE_MS)) this.#endTurn()
    else if (isNews) this.#tellTurn(false)
    if (this.#heardMs - this.#revisedAtMs >= REVISION_EVERY_MS) this.#revise()
  }

  #endTurn() {
    this.#tellTurn(true)
    this.#turn = []
  }

  #tellTurn(isOver: boolean) {
    if (this.#turn.length === 0) return
    for (const voice of this.#turn.map(voiceOf)) {
      if (this.#turn.filter((word) => voiceOf(word) === voice).length > EARLY_WORDS) this.#letterOf(voice)
    }
    const told = this.#label(
      this.#turn,
      (voice) => this.#turn.length > EARLY_WORDS && this.#knownVoices.includes(voice),
    )
    const transcript = this.#turn.map(({ text }) => text).join(' ')
    this.#tell({ type: 'Turn', transcript, ...told, end_of_turn: isOver, turn_order: this.#toldTurns.length })
    if (isOver) this.#toldTurns.push(told)
  }

  /** A turn has one label, however many people speak in it. */
  #label(words: SpokenWord[], isKnown: (voice: number) => boolean): Told {
    const label = (voice: number) => (isKnown(voice) ? this.#letterOf(voice) : 'PENDING')
    return {
      speaker_label: label(mostHeard(words.map(voiceOf)) ?? 0),
      words: words.map((word) => ({ ...word, speaker: label(voiceOf(word)) })),
    }
  }

  #letterOf(voice: number) {
    if (!this.#knownVoices.includes(voice)) this.#knownVoices.push(voice)
    return String.fromCodePoint(65 + this.#knownVoices.indexOf(voice))
  }

  /** By now it knows everybody. */
  #revise() {
    this.#revisedAtMs = this.#heardMs
    const revised = this.#toldTurns.map(({ words }) => this.#label(words, () => true))
    const revisions = revised.flatMap((turn, turn_order) =>
      JSON.stringify(turn) === JSON.stringify(this.#toldTurns[turn_order]) ? [] : [{ turn_order, ...turn }],
    )
    this.#toldTurns = revised
    if (revisions.length > 0) this.#tell({ type: 'SpeakerRevision', revisions })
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
    this.#window.run(() => this.dispatchEvent(Object.assign(new Event('close'), { code: 1006, reason: '' })))
  }

  close() {
    this.readyState = 3
    speech.connections.delete(this)
  }
}

vi.stubGlobal('WebSocket', FakeConnection)
