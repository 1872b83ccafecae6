/** Lets everything run that only waits for promises. */
const settle = () => new Promise<void>((resolve) => void setImmediate(resolve))

/** Time that passes only when a test says so. */
export class FakeClock {
  #now = 0
  #timers: { at: number; run: () => void }[] = []

  now = () => this.#now

  after(delayMs: number, run: () => void) {
    const timer = { at: this.#now + delayMs, run }
    this.#timers.push(timer)
    return () => {
      this.#timers = this.#timers.filter((other) => other !== timer)
    }
  }

  /** Time in which nothing can run. */
  sleep(ms: number) {
    this.#now += ms
  }

  async advance(ms: number) {
    const end = this.#now + ms
    await settle()
    for (let next = this.#nextUntil(end); next; next = this.#nextUntil(end)) {
      this.#now = Math.max(this.#now, next.at)
      this.#timers = this.#timers.filter((timer) => timer !== next)
      next.run()
      await settle()
    }
    this.#now = end
  }

  #nextUntil(end: number) {
    const [next] = this.#timers.toSorted((one, other) => one.at - other.at)
    return next && next.at <= end ? next : undefined
  }
}
