/** The time that something lives by; tests bring their own. */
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

export const pause = (delayMs: number, clock = systemClock) =>
  new Promise<void>((resolve) => void clock.after(delayMs, resolve))

/** For so long at most: a connection that comes back is used at once, and whoever calls the wait off goes on at once. */
export function waitForConnection(ms: number, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const waiting = new AbortController()
    const end = () => {
      clearTimeout(timer)
      waiting.abort()
      resolve()
    }
    const timer = setTimeout(end, ms)
    globalThis.window?.addEventListener('online', end, { signal: waiting.signal })
    signal?.addEventListener('abort', end, { signal: waiting.signal })
    if (signal?.aborted) end()
  })
}

/** Settles as the task does, but fails with `message` when the limit passes first. */
export async function withTimeLimit<Result>(
  task: Promise<Result>,
  limitMs: number,
  message: string,
  clock = systemClock,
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

/** Up to a fifth sooner, by chance: after a fault of the backend not all clients return in the same second. */
export const scattered = (delayMs: number) => delayMs * (1 - Math.random() / 5)
