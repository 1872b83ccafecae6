import type { Clock } from '../world/clock.ts'

export type LogEntry = { at: string } & (
  | { kind: 'request'; on: string; user_id: number | null; status: number | null; body?: unknown }
  | { kind: 'mail'; to: string; subject: string; text: string; links: string[] }
  | { kind: 'event'; source: string; name: string; properties: unknown }
  | { kind: 'socket'; on: string; direction: 'in' | 'out'; data: unknown }
)

type Unstamped<T> = T extends unknown ? Omit<T, 'at'> : never

// Enough for a long day by hand; the oldest entries make room.
const KEPT_ENTRIES = 20_000

/** What happened, for tests to read at `/__local/log` and for people on the page beside it. */
export class Log {
  #entries: LogEntry[] = []
  #clock: Clock

  constructor(clock: Clock) {
    this.#clock = clock
  }

  add<T extends Unstamped<LogEntry>>(entry: T): T & { at: string } {
    const stamped = { at: this.#clock.time(), ...entry }
    this.#entries.push(stamped)
    if (this.#entries.length > KEPT_ENTRIES * 1.1) this.#entries = this.#entries.slice(-KEPT_ENTRIES)
    return stamped
  }

  all(): readonly LogEntry[] {
    return this.#entries
  }

  last(): LogEntry | undefined {
    return this.#entries.at(-1)
  }

  clear(): void {
    this.#entries = []
  }
}
