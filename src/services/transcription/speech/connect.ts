import { pause, withTimeLimit, type Clock } from '@/utils/waiting'
import type { Transcriber } from './transcriber'

/** For a first attempt, a lost connection and a new token. */
export const CONNECT_TIMEOUT_MS = 10_000
export const RETRY_CONNECT_TIMEOUT_MS = 5_000
const TOKEN_REQUEST_TIMEOUT_MS = 10_000

export async function fetchTokenWithTimeout(getToken: () => Promise<string>, clock: Clock) {
  const message = 'Transcription token request timed out'
  const token = await withTimeLimit(getToken(), TOKEN_REQUEST_TIMEOUT_MS, message, clock)
  if (!token) throw new Error('Empty token returned by getToken()')
  return token
}

export const connectWithTimeout = (transcriber: Transcriber, limitMs: number, clock: Clock) =>
  withTimeLimit(transcriber.opened, limitMs, 'AssemblyAI connect timed out', clock)

/** How long the service may say nothing before the last turn, and where nothing is lost without that one. */
export const LAST_WORDS_LIMIT_MS = 15_000
export const TERMINATE_LIMIT_MS = 5_000

/** As long as others come, or sound still goes out, so do the last ones. Given up too early, all would be heard again. */
export async function hearLastWords(transcriber: Transcriber, limitMs: number, clock: Clock): Promise<void> {
  transcriber.hasMoved()
  const isTold = await Promise.race([
    transcriber.terminate().then(() => true),
    pause(limitMs * transcriber.slowness(), clock).then(() => false),
  ])
  if (!isTold && transcriber.hasMoved()) await hearLastWords(transcriber, limitMs, clock)
}

/** Without a limit the connection ends at once, and its last turn is what was heard of it by now. */
export async function closeTranscriber(transcriber: Transcriber, limitMs: number, clock: Clock) {
  if (limitMs > 0) await hearLastWords(transcriber, limitMs, clock)
  transcriber.close()
}
