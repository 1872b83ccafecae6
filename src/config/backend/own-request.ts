import { AxiosError } from 'axios'
import { backendSession } from './backend-session'

/**
 * What a person asks of the backend, from the press of a button to the last of its steps. It belongs to them: while
 * they are signed out it waits, and once somebody else has signed in, no answer comes through and no further step is
 * taken. And it ends: without an answer in time it has failed, and whatever is under way is called off.
 */

export const ANSWER_LIMIT_MS = 30_000

/** Takes one step of a request that has several. */
export type Step = <Answer>(ask: () => Promise<Answer>) => Promise<Answer>

/** `hasOwnLimit`: uploads, downloads, recordings and what a language model writes end by rules of their own. */
export async function ownRequest<Answer>(
  ask: (step: Step) => Promise<Answer>,
  { hasOwnLimit = false, limitMs = ANSWER_LIMIT_MS } = {},
): Promise<Answer> {
  const untilAuthorIsHere = backendSession.forThisUser()
  const { signal, end } = startLimit(hasOwnLimit ? null : limitMs)
  const isOver = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason))
  })

  const step: Step = async (askOnce) => {
    signal.throwIfAborted()
    return Promise.race([sendWithin(signal, askOnce), isOver]).finally(untilAuthorIsHere)
  }
  return step(() => ask(step)).finally(end)
}

/** By the signal of a limit, what gives it its whole time again. */
const extensions = new WeakMap<object, () => void>()

/**
 * Its signal ends what gets no answer in time, or goes on after `ended`. Whatever arrives of a request with that signal
 * begins the time anew: over a weak line a long transcript needs minutes.
 */
export function startLimit(limitMs: number | null, ended?: AbortSignal) {
  const limit = new AbortController()
  const signal = ended ? AbortSignal.any([ended, limit.signal]) : limit.signal
  const noAnswer = () => limit.abort(new AxiosError('No answer in time', AxiosError.ETIMEDOUT))
  let timer = limitMs === null ? undefined : setTimeout(noAnswer, limitMs)
  extensions.set(signal, () => {
    if (timer === undefined) return
    clearTimeout(timer)
    timer = setTimeout(noAnswer, limitMs ?? 0)
  })
  return {
    signal,
    end: () => {
      clearTimeout(timer)
      timer = undefined
    },
  }
}

/** What to do with each piece that arrives of a request that these signals end. Undefined where none is a limit. */
export function extensionOf(signals: (object | undefined)[]) {
  const found = signals.flatMap((signal) => (signal && extensions.get(signal)) ?? [])
  return found.length > 0 ? () => found.forEach((extend) => extend()) : undefined
}

let currentLimit: AbortSignal | undefined

/** The clients end a request with the signal that stands here while it is asked for. */
export const requestLimit = () => currentLimit

function sendWithin<Answer>(limit: AbortSignal, ask: () => Answer): Answer {
  const outer = currentLimit
  currentLimit = limit
  try {
    return ask()
  } finally {
    currentLimit = outer
  }
}
