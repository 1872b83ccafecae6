import { createTabQuestion } from '@/utils/tab-question'

const request = createTabQuestion<{ visitId: number }>('halvend:save-request')
let requestsHeard = 0

/** Whether another tab has asked since: what was begun here before is not wanted any more. */
export function watchSaveRequests() {
  const before = requestsHeard
  return () => requestsHeard > before
}

/**
 * Before a session goes on, ends or gives way to another here, the other tabs stop and save what only they know. One
 * that records another visit goes on.
 */
export const askOtherTabsToSave = (visitId: number) => request.ask({ visitId })

/** Saves when another tab asks for it, until the returned function is called. */
export const answerSaveRequests = (save: (visitId: number) => Promise<void>) =>
  request.answer(({ visitId }) => {
    requestsHeard += 1
    return save(visitId)
  })
