type Task = { due: number; order: number; run: () => void }

// Node's timers overflow past 24.8 days; a longer wait is looked at again after this time.
const LONGEST_TIMER_MS = 86_400_000

/** The services' own time. Work planned on it falls due by itself, or at once when a test moves the clock. */
export class Clock {
  #offset = 0
  #stoppedAt: number | undefined
  #tasks: Task[] = []
  #order = 0
  #timer: NodeJS.Timeout | undefined

  now(): number {
    return this.#stoppedAt ?? Date.now() + this.#offset
  }

  /** Now, or `ms` from now, as it stands in records. */
  time(ms = 0): string {
    return new Date(this.now() + ms).toISOString()
  }

  /** The day (`yyyy-mm-dd`) that it is in a time zone. */
  today(timezone: string | null = null): string {
    return new Intl.DateTimeFormat('en-CA', { timeZone: timezone ?? undefined }).format(this.now())
  }

  /** Runs `act` when `ms` have passed on this clock. The answer takes it back. */
  after(ms: number, act: () => void): () => void {
    const task = { due: this.now() + ms, order: this.#order++, run: act }
    this.#tasks.push(task)
    this.#wait()
    return () => {
      this.#tasks = this.#tasks.filter((other) => other !== task)
    }
  }

  /** Moves the time; what falls due on the way runs in order, each at its own time. */
  moveTo(target: number): void {
    const wasFrozen = this.#stoppedAt !== undefined
    // Taken first: the clock would fall behind by the time that the work takes.
    const offset = target - Date.now()
    for (let task = this.#nextDue(target); task; task = this.#nextDue(target)) {
      this.#stoppedAt = Math.max(task.due, this.now())
      this.#tasks.splice(this.#tasks.indexOf(task), 1)
      task.run()
    }
    this.#stoppedAt = wasFrozen ? target : undefined
    this.#offset = offset
    this.#wait()
  }

  freeze(isFrozen: boolean): void {
    const now = this.now()
    this.#stoppedAt = isFrozen ? now : undefined
    this.#offset = now - Date.now()
    this.#wait()
  }

  reset(at?: number): void {
    clearTimeout(this.#timer)
    this.#tasks = []
    this.#stoppedAt = undefined
    this.#offset = at === undefined ? 0 : at - Date.now()
  }

  #nextDue(until: number): Task | undefined {
    return this.#tasks
      .filter((task) => task.due <= until)
      .toSorted((a, b) => a.due - b.due || a.order - b.order)[0]
  }

  #wait(): void {
    clearTimeout(this.#timer)
    if (this.#stoppedAt !== undefined || this.#tasks.length === 0) return
    const next = Math.min(...this.#tasks.map((task) => task.due)) - this.now()
    this.#timer = setTimeout(() => this.moveTo(this.now()), Math.min(Math.max(next, 0), LONGEST_TIMER_MS))
    this.#timer.unref()
  }
}
