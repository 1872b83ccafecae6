import type { SpeechSocket } from '../speech/transcriber'
import { standIn } from '@/config/testing/stand-in'

/** The service's side of one connection. */
export class FakeConnection extends EventTarget {
  readyState = 1
  bufferedAmount = 0
  /** The first sample of every chunk that arrived, but of silence. */
  readonly heard: number[] = []
  heardMs = 0
  readonly told: { type: string }[] = []

  constructor(readonly service: { answersAtOnce: boolean }) {
    super()
  }

  begin() {
    this.#send({ type: 'Begin' })
  }

  /** Answers everything that was heard so far. */
  turn(transcript: string, isOver = true, facts = {}) {
    const words = [{ text: transcript, end: this.heardMs }]
    this.#send({ type: 'Turn', transcript, words, end_of_turn: isOver, speaker_label: 'A', ...facts })
  }

  reviseSpeakers(...revisions: { turn_order: number; speaker_label: string; words?: { end: number }[] }[]) {
    this.#send({ type: 'SpeakerRevision', revisions })
  }

  /** The answer to `Terminate`. */
  terminate(lastTurn?: string) {
    if (lastTurn) this.turn(lastTurn)
    this.#send({ type: 'Termination' })
  }

  /** The connection breaks, or the service ends it. */
  drop(code = 1006) {
    this.readyState = 3
    this.dispatchEvent(Object.assign(new Event('close'), { code, reason: '' }))
  }

  send(message: string | ArrayBuffer) {
    if (typeof message !== 'string') {
      const [sample = 0] = new Int16Array(message)
      if (sample !== 0) this.heard.push(sample)
      this.heardMs += message.byteLength / 32
      return
    }
    const told: { type: string } = JSON.parse(message)
    this.told.push(told)
    if (told.type === 'Terminate' && this.service.answersAtOnce) queueMicrotask(() => this.terminate())
  }

  close() {
    this.readyState = 3
  }

  #send(message: object) {
    this.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(message) }))
  }
}

/** Begins and ends every session at once, unless it is told to leave that to the test. */
export class FakeSpeechService {
  readonly connections: FakeConnection[] = []
  answersAtOnce = true

  openSocket = (): SpeechSocket => {
    const connection = new FakeConnection(this)
    this.connections.push(connection)
    if (this.answersAtOnce) queueMicrotask(() => connection.begin())
    return standIn<SpeechSocket>(connection)
  }

  /** Everything that was heard, over all connections. */
  get heard() {
    return this.connections.flatMap((connection) => connection.heard)
  }

  get latest() {
    const connection = this.connections.at(-1)
    if (!connection) throw new Error('Nobody has connected yet')
    return connection
  }
}
