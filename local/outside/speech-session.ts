import { randomUUID } from 'node:crypto'
import type { LocalSocket } from '../core/server/local-socket.ts'
import type { World } from '../core/world/world.ts'
import type { Consultation } from '../scripts/consultation.ts'
import { parseJson, SPEECH_MESSAGE, type SpeechSettings } from './speech-settings.ts'
import { type Place, type SpokenTurn, SpokenTurns } from './spoken-turns.ts'
import { turnMessage } from './turn-message.ts'

const LIFETIME_MS = 3 * 3_600_000
const LONGEST_FRAME_MS = 1_000
const SHORTEST_FRAME_MS = 50
const FORMATTING_MS = 200
const WORD_MS = 320

export type Conversation = { script: Consultation; place: Place; isDictation: boolean }

/** Tells the client what is wrong, just before the service closes. A lost connection says nothing. */
export const lastWords = (code: number, error: string) =>
  code === 1008 || code >= 3000 ? { type: 'Error', error_code: code, error } : undefined

/** One open connection: audio and commands come in, turns go out. */
export class SpeechSession {
  readonly #world: World
  readonly #socket: LocalSocket
  readonly #settings: SpeechSettings
  readonly #isDictation: boolean
  readonly #turns: SpokenTurns
  readonly #openedAt: number

  constructor(world: World, socket: LocalSocket, settings: SpeechSettings, conversation: Conversation) {
    this.#world = world
    this.#socket = socket
    this.#settings = settings
    this.#isDictation = conversation.isDictation
    this.#openedAt = world.clock.now()
    this.#turns = new SpokenTurns({
      ...conversation,
      sampleRate: settings.sample_rate,
      wordMs: world.settings.timings['spoken-word'] ?? WORD_MS,
      isHeard: () => socket.isOpen && socket.script !== 'deaf',
      onTurn: (turn) => this.#tell(turn),
    })
  }

  begin(): void {
    this.#socket.onMessage((message) =>
      typeof message === 'string' ? this.#obey(message) : this.#hear(message),
    )
    const expires_at = Math.floor((this.#openedAt + LIFETIME_MS) / 1000)
    this.#socket.send({ type: 'Begin', id: randomUUID(), expires_at })
  }

  #hear(audio: Buffer): void {
    const length = Math.floor(audio.length / 2)
    const samples = Int16Array.from({ length }, (_, index) => audio.readInt16LE(index * 2))
    const ms = (length / this.#settings.sample_rate) * 1000
    if (ms > LONGEST_FRAME_MS) {
      this.#socket.close(3007, `Input Duration Error: ${Math.round(ms)} ms of audio in one message.`)
      return
    }
    if (ms < SHORTEST_FRAME_MS) {
      this.#world.log.add({ kind: 'event', source: 'speech', name: 'short_audio', properties: { ms } })
    }
    this.#turns.hear(samples)
  }

  #obey(text: string): void {
    const message = SPEECH_MESSAGE.safeParse(parseJson(text))
    if (!message.success) {
      this.#socket.close(3006, `Invalid Message: ${text.slice(0, 60)}`)
      return
    }
    const { type } = message.data
    if (type === 'ForceEndpoint' || type === 'Terminate') this.#turns.endTurn()
    if (type !== 'Terminate') return
    // The formatted text of a dictation's last turn still has to go out.
    if (this.#isDictation) setTimeout(() => this.#terminate(), FORMATTING_MS)
    else this.#terminate()
  }

  #terminate(): void {
    this.#socket.send({
      type: 'Termination',
      audio_duration_seconds: Math.round(this.#turns.heardMs / 1000),
      session_duration_seconds: Math.round((this.#world.clock.now() - this.#openedAt) / 1000),
    })
    this.#socket.close(1000)
  }

  /** A conversation gets the end of a turn once; dictation gets it at once, and again when it is formatted. */
  #tell(turn: SpokenTurn): void {
    this.#send(turn, turn.isOver && !this.#isDictation && this.#settings.format_turns)
    if (turn.isOver && this.#isDictation) setTimeout(() => this.#send(turn, true), FORMATTING_MS)
  }

  #send(turn: SpokenTurn, isFormatted: boolean): void {
    const { language_detection, speaker_labels, max_speakers } = this.#settings
    const options = {
      withLanguage: language_detection,
      withSpeaker: speaker_labels,
      maxSpeakers: max_speakers,
    }
    this.#socket.send(turnMessage(turn, isFormatted, options))
  }
}
