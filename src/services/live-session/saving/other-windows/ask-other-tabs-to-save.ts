import { createTabQuestion } from '@/utils/windows/tab-question'

const request = createTabQuestion<{ visitId: number; askedAt: number }>('halvend:save-request')
let requestsHeard = 0
/** Null unless this tab is asking. */
let askingSince: number | null = null

/** Whether another tab has asked since: what was begun here before is not wanted any more. */
export function watchSaveRequests() {
  const before = requestsHeard
  return () => requestsHeard > before
}

/**
 * Before a session goes on, ends or gives way to another here, the other tabs stop and save what only they know. One
 * that records another visit goes on.
 */
export async function askOtherTabsToSave(visitId: number) {
  // No two tabs ask at the same time.
  const askedAt = Date.now() + Math.random()
  askingSince = askedAt
  await request.ask({ visitId, askedAt })
  if (askingSince === askedAt) askingSince = null
}

/** Saves when another tab asks for it, until the returned function is called. Of two that ask at once the later one wins. */
export const answerSaveRequests = (save: (visitId: number) => Promise<void>) =>
  request.answer(({ visitId, askedAt }) => {
    if (askingSince === null || askedAt > askingSince) requestsHeard += 1
    return save(visitId)
  })
