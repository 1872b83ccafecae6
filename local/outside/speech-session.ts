/*
 * Runs one speech connection: binary messages are sound for the recogniser, text messages are
 * commands, and JSON goes back. When the recogniser has news, the session asks it to understand
 * and queues the telling on one chain of promises, so slow answers still go out in the order of
 * asking. Speaker revisions and the goodbye wait in the same queue. Call `begin` after
 * constructing, because only then are messages listened to.
 */
import { randomUUID } from 'node:crypto'
import type { LocalSocket } from '../core/server/local-socket.ts'
import type { World } from '../core/world/world.ts'
import type { Recogniser, RecogniserOptions, Said } from './recogniser.ts'
import { samplesOf } from './samples.ts'
import { parseJson, SPEECH_MESSAGE, type SpeechSettings } from './speech-settings.ts'
import { turnMessage, wordsOf } from './turn-message.ts'
import { Voices } from './voices.ts'

const LONGEST_MESSAGE_MS = 1_000
/**
 * Both limits are allowed themselves: at 16,000 samples a second, a message holds 800 to 16,000
 * samples.
 */
const SHORTEST_MESSAGE_MS = 50

/** Tells the client what is wrong, just before the service closes. A lost connection says nothing. */
export const lastWords = (code: number, error: string) =>
  code === 1008 || code >= 3000 ? { type: 'Error', error_code: code, error } : undefined

/** One open connection: audio and commands come in, turns go out, whoever understands the audio. */
export class SpeechSession {
  readonly #world: World
  readonly #socket: LocalSocket
  readonly #settings: SpeechSettings
  readonly #recogniser: Recogniser
  readonly #voices: Voices
  readonly #openedAt: number
  /**
   * Length of the sound taken in, not time on the clock.
   */
  #heardMs = 0
  #revisedAtMs = 0
  /**
   * Number of the running turn. It rises only when a turn with words ends, so silent ones leave no
   * gaps.
   */
  #order = 0
  /** Settles when everything that was asked so far has been told. */
  #answers = Promise.resolve()

  constructor(
    world: World,
    socket: LocalSocket,
    settings: SpeechSettings,
    openRecogniser: (options: RecogniserOptions) => Recogniser,
  ) {
    this.#world = world
    this.#socket = socket
    this.#settings = settings
    this.#openedAt = world.clock.now()
    this.#voices = new Voices(settings.max_speakers)
    this.#recogniser = openRecogniser({
      sampleRate: settings.sample_rate,
      minTurnSilence: settings.min_turn_silence,
      maxTurnSilence: settings.max_turn_silence,
      // `#answer` needs `#recogniser`, so this must not be called while the recogniser is still
      // being made.
      onNews: (isOver) => this.#answer(isOver),
    })
  }

  begin(): void {
    this.#socket.onMessage((message) => {
      // Messages can still arrive after a refusal has closed the socket.
      if (!this.#socket.isOpen) return
      if (typeof message === 'string') this.#obey(message)
      else this.#hear(message)
    })
    const expires_at = Math.floor(
      (this.#openedAt + (this.#world.settings.timings['speech-connection'] ?? 0)) / 1000,
    )
    this.#socket.send({ type: 'Begin', id: randomUUID(), expires_at })
  }

  #hear(audio: Buffer): void {
    const samples = samplesOf(audio)
    const durationMs = (samples.length / this.#settings.sample_rate) * 1000
    // 700 samples at 16,000 a second last 43.75 ms, so they close the connection with 3007.
    if (durationMs > LONGEST_MESSAGE_MS || durationMs < SHORTEST_MESSAGE_MS) {
      const expected = `Expected between ${SHORTEST_MESSAGE_MS} and ${LONGEST_MESSAGE_MS} ms`
      this.#socket.close(3007, `Input Duration Violation: ${Math.round(durationMs)} ms. ${expected}`)
      return
    }
    // A deaf connection still refuses messages of a wrong length, but counts and understands
    // nothing.
    if (this.#socket.script === 'deaf') return
    this.#heardMs += durationMs
    this.#recogniser.hear(samples)
    // Comes after `hear`, so that answers which that call sets off are queued before the revision.
    this.#reviseSometimes()
  }

  #obey(text: string): void {
    const message = SPEECH_MESSAGE.safeParse(parseJson(text))
    if (!message.success) {
      this.#socket.close(3006, `Invalid Message: ${text.slice(0, 60)}`)
      return
    }
    const { type } = message.data
    // Terminating also ends the running turn, whose words are queued ahead of the goodbye.
    if (type === 'ForceEndpoint' || type === 'Terminate') this.#answer(true)
    if (type === 'Terminate') this.#later(() => this.#terminate())
  }

  /** Says what was understood of the running turn. */
  #answer(isOver: boolean): void {
    // Asked at once and not in the queue, so that it covers the sound up to now. Only the telling
    // waits.
    const understood = this.#recogniser.understand(isOver)
    this.#later(async () => this.#tell(await understood, isOver))
  }

  /** Answers come in the order of speech. */
  #later(act: () => void | Promise<void>): void {
    this.#answers = this.#answers.then(act)
  }

  #tell(said: Said, isOver: boolean): void {
    if (said.words.length === 0) return
    // Read before it rises, so the last message of a turn bears the same number as those before
    // it.
    const order = this.#order
    if (isOver) this.#order += 1
    const { language_detection, speaker_labels } = this.#settings
    const labels = speaker_labels ? this.#voices.label(order, said) : undefined
    this.#socket.send(turnMessage({ ...said, order, isOver }, { withLanguage: language_detection, labels }))
  }

  #reviseSometimes(): void {
    const everyMs = this.#settings.speaker_labels_revision_interval_ms
    // An interval of 0 turns the regular revisions off; the one at termination still comes. With
    // 120,000, the first is due once two minutes of sound were heard.
    if (everyMs === 0 || this.#heardMs - this.#revisedAtMs < everyMs) return
    this.#revisedAtMs = this.#heardMs
    this.#later(() => this.#revise())
  }

  #revise(): void {
    const revisions = this.#voices.revisions().map(({ order, said, labels }) => ({
      turn_order: order,
      speaker_label: labels.turn,
      words: wordsOf(said.words, true, labels),
    }))
    if (revisions.length > 0) this.#socket.send({ type: 'SpeakerRevision', revisions })
  }

  #terminate(): void {
    // The last revision has to go out before the socket closes.
    this.#revise()
    this.#socket.send({
      type: 'Termination',
      audio_duration_seconds: Math.round(this.#heardMs / 1000),
      session_duration_seconds: Math.round((this.#world.clock.now() - this.#openedAt) / 1000),
    })
    this.#socket.close(1000)
  }
}
