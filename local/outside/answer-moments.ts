/** The first words of a turn come early. */
const EARLY_MS = 1_000
/** After that only pauses bring news. Where one person speaks alone, so does this time. */
const STEADY_MS = 3_000
const LONGEST_TURN_MS = 10_000
/** Where it tells voices apart, the service waits less for the next word, but still longer than people for an answer. */
const TURN_SILENCE_MS = 768
const STEADY_TURN_SILENCE_MS = 1_280

type Settings = { minTurnSilence?: number; maxTurnSilence?: number; isSteady: boolean }

/** When the speech service says what it has understood so far, and when it takes a turn as over. */
export class AnswerMoments {
  readonly #settings: Settings
  #spokenMs = 0
  #toldAtMs = 0
  #quietMs = 0

  constructor(settings: Settings) {
    this.#settings = settings
  }

  nextTurn(): void {
    this.#spokenMs = 0
    this.#toldAtMs = 0
    this.#quietMs = 0
  }

  hear(durationMs: number, isQuiet: boolean): 'so far' | 'over' | undefined {
    if (isQuiet) return this.#spokenMs > 0 ? this.#pause(durationMs) : undefined
    this.#quietMs = 0
    this.#spokenMs += durationMs
    if (this.#spokenMs >= LONGEST_TURN_MS) return 'over'
    const isEarly = this.#toldAtMs === 0 && this.#spokenMs >= EARLY_MS
    const isDue = this.#settings.isSteady && this.#spokenMs - this.#toldAtMs >= STEADY_MS
    return isEarly || isDue ? this.#tell() : undefined
  }

  #pause(durationMs: number) {
    const { minTurnSilence = 160, isSteady } = this.#settings
    const maxTurnSilence =
      this.#settings.maxTurnSilence ?? (isSteady ? STEADY_TURN_SILENCE_MS : TURN_SILENCE_MS)
    const before = this.#quietMs
    this.#quietMs += durationMs
    if (this.#quietMs >= maxTurnSilence) return 'over'
    return before < minTurnSilence && this.#quietMs >= minTurnSilence ? this.#tell() : undefined
  }

  #tell() {
    this.#toldAtMs = this.#spokenMs
    return 'so far' as const
  }
}
