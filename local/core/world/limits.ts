import type { Clock } from './clock.ts'
import { refuse } from '../server/refusal.ts'

/** Counts what may happen only so often. */
export class Limits {
  #times = new Map<string, number[]>()
  #clock: Clock

  constructor(clock: Clock) {
    this.#clock = clock
  }

  /** Counts once more under `key`; refuses with 429 when it happened `most` times within the period before. */
  count(key: string, most: number, periodMs: number): void {
    const now = this.#clock.now()
    const recent = (this.#times.get(key) ?? []).filter((time) => time > now - periodMs)
    const [oldest = now] = recent
    if (recent.length >= most) {
      const seconds = Math.ceil((oldest + periodMs - now) / 1000)
      refuse('too_many_requests', { headers: { 'Retry-After': String(seconds) } })
    }
    this.#times.set(key, [...recent, now])
  }

  forget(key: string): void {
    this.#times.delete(key)
  }

  reset(): void {
    this.#times.clear()
  }
}
