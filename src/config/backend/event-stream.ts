import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { readCookie } from '@/utils/storage/read-cookie'
import { isRefusalStatus, isSessionExpiredStatus, isWebPage } from './api'
import { backendSession } from './backend-session'
import { env } from '../environment/env'
import { readFrames, type EventFrame } from './event-frames'
import { toSnakeCaseKeys } from './key-case'

/**
 * Sends a request whose answer is a stream of events. Gives the answer back as soon as its headers are there,
 * whatever its status; an expired session has been signed out by then.
 */
export async function postEventStream(path: string, body: unknown, signal?: AbortSignal): Promise<Response> {
  const sessionNumber = backendSession.sessionNumber()
  const isForeign = (await backendSession.untilSessionIsKnown()) === 'foreign'
  const answer = isForeign ? new Response(null, { status: 401 }) : await send(path, body, signal)
  const isSettled = answer.ok || isRefusalStatus(answer.status)
  // As `fetch` fails when nobody answers.
  if (isSettled && isWebPage(answer.headers.get('Content-Type')))
    throw new TypeError('Answered by a web page')
  if (isRefusalStatus(answer.status)) backendSession.onRefusal(path)
  if (isSessionExpiredStatus(answer.status)) await backendSession.onSessionExpired(sessionNumber)
  return answer
}

function send(path: string, body: unknown, signal?: AbortSignal) {
  const isForm = body instanceof FormData
  return fetch(`${env.API_URL}${path}`, {
    method: 'POST',
    headers: streamHeaders(isForm),
    body: isForm ? body : JSON.stringify(toSnakeCaseKeys(body)),
    credentials: 'include',
    signal,
  })
}

/** Calls back with every event until the stream ends. Neither checks the status nor parses the data. */
export async function readEventStream(answer: Response, onEvent: (event: EventFrame) => void): Promise<void> {
  if (!answer.body) throw new Error('Response body is null')
  await readFrames(answer.body, onEvent)
}

function streamHeaders(isForm: boolean): Headers {
  const headers = new Headers({ Accept: 'text/event-stream' })
  if (!isForm) headers.set('Content-Type', 'application/json')
  const csrfToken = readCookie('XSRF-TOKEN')
  if (csrfToken) headers.set('X-XSRF-TOKEN', csrfToken)
  const token = IS_DESKTOP_APP && backendSession.accessToken()
  if (token) headers.set('Authorization', `Bearer ${token}`)
  return headers
}
