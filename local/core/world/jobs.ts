import type { Clock } from './clock.ts'
import type { Rules } from './rules.ts'
import type { Settings } from './settings.ts'

export type Job = {
  /** Also the name in `settings.timings` and in rules on `JOB {name}`. */
  name: string
  user?: number
  /** How long it takes; `settings.timings[name]` when left out. */
  lasts?: (script: string | undefined) => number | undefined
  run: (script: string | undefined) => void
}

/** Background work on the services' clock. */
export class Jobs {
  #clock: Clock
  #rules: Rules
  #settings: () => Settings

  constructor(clock: Clock, rules: Rules, settings: () => Settings) {
    this.#clock = clock
    this.#rules = rules
    this.#settings = settings
  }

  /** Begins a job. The answer takes it back. */
  start({ name, user, lasts, run }: Job): () => void {
    const rule = this.#rules.take(`JOB ${name}`, user)
    const ms = lasts?.(rule?.script) ?? this.#settings().timings[name] ?? 0
    // It ends when its time is up and nobody holds it. A release also counts while it still runs.
    let obstacles = 2
    const goOn = () => {
      obstacles -= 1
      if (obstacles === 0) run(rule?.script)
    }
    this.#rules.whenReleased(rule, (how) => {
      if (how === 'released') goOn()
    })
    return this.#clock.after(ms + (rule?.delay_ms ?? 0), goOn)
  }
}
