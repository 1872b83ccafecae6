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
  const limit = new AbortController()
  const isOver = new Promise<never>((_, reject) => {
    limit.signal.addEventListener('abort', () => reject(limit.signal.reason))
  })
  const timer = hasOwnLimit
    ? undefined
    : setTimeout(() => limit.abort(new AxiosError('No answer in time', AxiosError.ETIMEDOUT)), limitMs)

  const step: Step = async (askOnce) => {
    limit.signal.throwIfAborted()
    return Promise.race([sendWithin(limit.signal, askOnce), isOver]).finally(untilAuthorIsHere)
  }
  return step(() => ask(step)).finally(() => clearTimeout(timer))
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
