// The device on which the clinician hears a call. Its tab falls silent while it is recorded, so the application has to
// play it there.
import type { CallOutputChange, CallOutputRequest } from '../../shared/messages'
import { postToConnectedApps } from '../app/app-ports'
import { withTimeLimit } from '@/utils/waiting'
import { readCallSession } from './active-call'

/** The page waits for its answer with the call's sound. */
const ANSWER_WITHIN_MS = 500

/** Null also for a tab whose script does not answer: it may be older than this extension, or frozen. */
export async function readCallOutput(tabId: number): Promise<string | null> {
  const request: CallOutputRequest = { type: 'call-output' }
  const answer: Promise<unknown> = chrome.tabs.sendMessage(tabId, request)
  const output = await withTimeLimit(answer, ANSWER_WITHIN_MS, 'The call did not answer').catch(() => null)
  return typeof output === 'string' ? output : null
}

export async function callOutputChanged({ output }: CallOutputChange, tabId: number | undefined) {
  const { capturedCall } = await readCallSession()
  if (capturedCall?.tabId === tabId) postToConnectedApps({ type: 'call-output-changed', output })
}
