import { queryClient } from '@/config/queries/query-client'
import {
  fetchVisit,
  isPausedVisitStatus,
  VISIT_STATUS,
  visitMutations,
  visitQueries,
  type VisitDetail,
} from '@/services/visits'
import { pause, withTimeLimit } from '@/utils/waiting'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { isListening } from '../../live-visit/records'
import {
  areOwingWords,
  hearOfOthers,
  hearOfRecording,
  hearOfSilence,
  SAVED_AFTER_MS,
  useOtherDevices,
} from './others'

/**
 * What was said since the last save only the device knows that records, and a session takes nothing more once it has
 * ended. The devices talk through the stored visit. Before a session goes on or ends here:
 * 1. This device marks it as paused. Nobody else does: a pause is not stored.
 * 2. The one that records sees it within seconds. It stops, saves all that it has, and takes the mark away.
 * 3. Then the session goes on or ends here, at the latest when the other device must be gone. One that gives no sign is
 *    out of reach, and nobody is heard meanwhile: a session goes on without it sooner than it ends.
 * 4. That one may only be out of reach, and still record: see `takeover-steps`. As soon as it is back, it gives way, and
 *    saves. Should the session end here just then, it is asked once more.
 */

const LOOK_EVERY_MS = 1_000
/** Whoever pressed a button waits. */
const FIRST_LOOK_TAKES_MS = 2_000
/** Whoever stops for another device saves at once what is known there, also while the last words take longer. */
const SIGN_WITHIN_MS = 12_000

export type WhatFollows = 'goesOn' | 'ends'

/** Before a session goes on here, or one ends that is not recorded here. */
export async function askOtherDeviceToSave(visitId: number, next: WhatFollows) {
  const live = getLiveVisitState()
  if (live.visitId === visitId && isListening(live)) return
  const visit = await readQuickly(visitId)
  const known = visit ?? queryClient.getQueryData(visitQueries.detail(visitId).queryKey)
  const isRecorded = known ? hearOfRecording(known) : false
  if (!visit) return hearOfOthers(isRecorded ? { type: 'unanswered', visitId } : { type: 'unreadable' })
  live.takeStored(visit)
  if (isRecorded) return waitUntilSaved(visitId, next)
  return useOtherDevices.setState({ oldMarkOf: isPausedVisitStatus(visit.status) ? visitId : null })
}

/** Before a session ends that is recorded here. Nobody waits, unless another device may be about to save more of it. */
export async function askForLateWords(visitId: number) {
  const visit = await readQuickly(visitId)
  if (visit) getLiveVisitState().takeStored(visit)
  if (areOwingWords(visitId)) await waitUntilSaved(visitId, 'ends')
}

const readQuickly = (visitId: number) =>
  withTimeLimit(fetchVisit(visitId), FIRST_LOOK_TAKES_MS, 'The visit took too long').catch(() => null)

/** A second press waits with the first: it would take the end of that wait for an answer. */
const asked = new Map<number, Promise<boolean>>()

/** Without a connection what is stored must do. But the mark may stand there, and is no question of another device. */
async function waitUntilSaved(visitId: number, next: WhatFollows) {
  const leaveMark = () => {
    useOtherDevices.setState({ oldMarkOf: visitId })
    return false
  }
  const answer = asked.get(visitId) ?? markUntilSaved(visitId, next).catch(leaveMark)
  asked.set(visitId, answer)
  hearOfOthers({ type: 'asked', visitId })
  const isSaved = await answer
  asked.delete(visitId)
  hearOfOthers({ type: isSaved ? 'saved' : 'unanswered', visitId })
}

/** Gives whether the other device has said so. */
async function markUntilSaved(id: number, next: WhatFollows) {
  const isMarked = ({ status }: Pick<VisitDetail, 'status'>) => isPausedVisitStatus(status)
  const askedAt = Date.now()
  const marked = await visitMutations.update({ id, status: VISIT_STATUS.Paused })
  let visit = marked
  const longestMs = () =>
    next === 'ends' || visit.updatedAt !== marked.updatedAt ? SAVED_AFTER_MS : SIGN_WITHIN_MS
  // A clock that is set meanwhile ends the wait.
  while (isMarked(visit) && Math.abs(Date.now() - askedAt) < longestMs()) {
    await pause(LOOK_EVERY_MS)
    visit = await fetchVisit(id)
  }
  const isSaved = !isMarked(visit)
  useOtherDevices.setState({ oldMarkOf: isSaved ? null : id })
  if (!isSaved) {
    visit = await visitMutations.update({ id, status: VISIT_STATUS.InProgress })
    useOtherDevices.setState({ oldMarkOf: null })
  }
  hearOfSilence(visit)
  getLiveVisitState().takeStored(visit)
  return isSaved
}
