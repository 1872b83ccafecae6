/** The time that the engine lives by. */
export interface Clock {
  /** Milliseconds since the epoch. */
  now: () => number
  /** Runs something later; gives the function that calls it off. */
  after(delayMs: number, run: () => void): () => void
}

export const systemClock: Clock = {
  now: () => Date.now(),
  after(delayMs, run) {
    const timer = setTimeout(run, delayMs)
    return () => clearTimeout(timer)
  },
}

export const pause = (clock: Clock, delayMs: number) =>
  new Promise<void>((resolve) => void clock.after(delayMs, resolve))

/** Settles as the task does, but fails with `message` when the limit passes first. */
export async function withTimeLimit<Result>(
  clock: Clock,
  limitMs: number,
  message: string,
  task: Promise<Result>,
): Promise<Result> {
  let callOff = () => {}
  const limit = new Promise<never>((_, reject) => {
    callOff = clock.after(limitMs, () => reject(new Error(message)))
  })
  try {
    return await Promise.race([task, limit])
  } finally {
    callOff()
  }
}
