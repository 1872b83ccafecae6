import type { BackgroundStartFailure } from '@/services/browser-extension/types'
import { isPopupActionResponse, type PopupActionResponse, type PopupRequest } from '../shared/messages'
import type { ERROR_COPY } from './outcome-content'

export type Outcome =
  | { next: 'close' }
  /** A session was started: its recording shows where it has begun. */
  | { next: 'follow-recording' }
  | { next: 'ended' }
  /** The tab is null for a session without a call. */
  | { next: 'start-failed'; reason: BackgroundStartFailure; tabId: number | null }
  | { next: 'error'; problem: keyof typeof ERROR_COPY }

/** What the worker's answer to a request leads to; no answer is a failure. */
export function outcomeOf(request: PopupRequest, answer: unknown): Outcome {
  const { ok, failure, ended, appMissing }: PopupActionResponse = isPopupActionResponse(answer)
    ? answer
    : { ok: false }
  const isStart = request.type === 'start-session'
  if (failure && (isStart || request.type === 'start-instant-session')) {
    return { next: 'start-failed', reason: failure, tabId: isStart ? request.tabId : null }
  }
  if (ok && ended) return { next: 'ended' }
  if (ok) return { next: isStart || startsInBackground(request) ? 'follow-recording' : 'close' }
  if (request.type !== 'end-session') return { next: 'error', problem: 'start' }
  return { next: 'error', problem: appMissing ? 'appMissing' : 'end' }
}

/** A telehealth session goes on in the application, which comes forward. */
const startsInBackground = (request: PopupRequest) =>
  request.type === 'start-instant-session' && request.visitType !== 'telehealth'
