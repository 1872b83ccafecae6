import { pause, withTimeLimit, type Clock } from '@/utils/waiting'
import type { Transcriber } from './transcriber'

/** For a first attempt, a lost connection and a new token. */
export const CONNECT_TIMEOUT_MS = 10_000
export const RETRY_CONNECT_TIMEOUT_MS = 5_000
const TOKEN_REQUEST_TIMEOUT_MS = 10_000
const TERMINATE_WAIT_MS = 5_000

export async function fetchTokenWithTimeout(getToken: () => Promise<string>, clock: Clock) {
  const message = 'Transcription token request timed out'
  const token = await withTimeLimit(getToken(), TOKEN_REQUEST_TIMEOUT_MS, message, clock)
  if (!token) throw new Error('Empty token returned by getToken()')
  return token
}

export const connectWithTimeout = (transcriber: Transcriber, limitMs: number, clock: Clock) =>
  withTimeLimit(transcriber.opened, limitMs, 'AssemblyAI connect timed out', clock)

/** A graceful close first gets the last turn. */
export async function closeTranscriber(transcriber: Transcriber, graceful: boolean, clock: Clock) {
  if (graceful) await Promise.race([transcriber.terminate(), pause(TERMINATE_WAIT_MS, clock)])
  transcriber.close()
}
