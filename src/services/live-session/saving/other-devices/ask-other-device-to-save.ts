import { create } from 'zustand'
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
import { isStartUnfinished } from '../../live-visit/unfinished-starts'
import { isGrowingElsewhere, isRecordedHereLast, withRead, type KnownLength } from './recorder'

/**
 * What was said since the last save only the device knows that records, and a session takes nothing more once it has
 * ended. The devices talk through the stored visit. Before a session goes on or ends here:
 * 1. This device marks it as paused. Nobody else does: a pause is not stored.
 * 2. The one that records sees it within seconds. It stops, saves all that it has, and takes the mark away.
 * 3. Then the session goes on or ends here, at the latest when the other device must be gone.
 * 4. That one may only be out of reach, and still record: see `takeover-steps`. As soon as it is back, it gives way, and
 *    saves. Should the session end here just then, it is asked once more.
 */

interface OtherDevices {
  /** Of the session that was read last. */
  length: KnownLength | null
  /** The visit that another device records. */
  recordedVisitId: number | null
  /** The visit that it is asked to save. */
  askedVisitId: number | null
  /** What another device has recorded last, and whether that one has saved all of it. If it goes on, it is taken over. */
  left: { visitId: number; isSaved: boolean } | null
  /** Of a device that asked, and then went: the visit still has its mark, which is no question any more. */
  oldMarkOf: number | null
  /** A session that is recorded here, and of which another device may know more. */
  owed: { visitId: number; until: number } | null
}

export const useOtherDevices = create<OtherDevices>(() => ({
  length: null,
  recordedVisitId: null,
  askedVisitId: null,
  left: null,
  oldMarkOf: null,
  owed: null,
}))

/** Takes in what was just read of a visit, and gives whether another device records it now. */
export function isRecordedElsewhere(visit: VisitDetail) {
  const now = Date.now()
  const length = withRead(useOtherDevices.getState().length, visit, now)
  useOtherDevices.setState({ length })
  return isGrowingElsewhere(visit, length, now)
}

/** A device needs this long at most to see the mark, to get its last words and to save them. */
export const SAVED_AFTER_MS = 25_000
const LOOK_EVERY_MS = 1_000
/** Whoever pressed a button waits. */
const FIRST_LOOK_TAKES_MS = 2_000

/** Before a session goes on here, or one ends that is not recorded here. */
export async function askOtherDeviceToSave(visitId: number) {
  const live = getLiveVisitState()
  if (live.visitId === visitId && isListening(live)) return
  const visit = await readQuickly(visitId)
  const known = visit ?? queryClient.getQueryData(visitQueries.detail(visitId).queryKey)
  const isOwnStart = visit !== null && isStartUnfinished(visit)
  const isLeft = !visit || (!isOwnStart && !isRecordedHereLast(visit))
  const isRecorded = known && !isOwnStart ? isRecordedElsewhere(known) : false
  if (visit) live.takeStored(visit)
  const isSaved = !isRecorded || (visit !== null && (await waitUntilSaved(visitId)))
  if (!isRecorded)
    useOtherDevices.setState({ oldMarkOf: isPausedVisitStatus(visit?.status) ? visitId : null })
  useOtherDevices.setState({ left: isLeft ? { visitId, isSaved } : null })
}

/** Before a session ends that is recorded here. Nobody waits, unless another device may be about to save more of it. */
export async function askForLateWords(visitId: number) {
  const visit = await readQuickly(visitId)
  if (visit) getLiveVisitState().takeStored(visit)
  if (isOwedWords(visitId)) await waitUntilSaved(visitId)
}

/** Another device was just taken over before it could answer, or has come back. Its last words take so long. */
export const awaitWords = (visitId: number) =>
  useOtherDevices.setState({ owed: { visitId, until: Date.now() + SAVED_AFTER_MS } })

export function isOwedWords(visitId: number | null) {
  const { owed } = useOtherDevices.getState()
  return owed !== null && owed.visitId === visitId && Date.now() < owed.until
}

const readQuickly = (visitId: number) =>
  withTimeLimit(fetchVisit(visitId), FIRST_LOOK_TAKES_MS, 'The visit took too long').catch(() => null)

/** A second press waits with the first: it would take the end of that wait for an answer. */
const asked = new Map<number, Promise<boolean>>()

/** Gives whether the other device has said so. A mark that can't be set changes nothing: what is stored must do. */
function waitUntilSaved(visitId: number) {
  const answer = asked.get(visitId) ?? markUntilSaved(visitId).catch(() => false)
  asked.set(visitId, answer)
  useOtherDevices.setState({ askedVisitId: visitId })
  return answer.finally(() => {
    asked.delete(visitId)
    useOtherDevices.setState({ askedVisitId: null, recordedVisitId: null })
  })
}

async function markUntilSaved(id: number) {
  const isMarked = ({ status }: Pick<VisitDetail, 'status'>) => isPausedVisitStatus(status)
  const until = Date.now() + SAVED_AFTER_MS
  let visit = await visitMutations.update({ id, status: VISIT_STATUS.Paused })
  while (isMarked(visit) && Date.now() < until) {
    await pause(LOOK_EVERY_MS)
    visit = await fetchVisit(id)
  }
  const isSaved = !isMarked(visit)
  useOtherDevices.setState({ oldMarkOf: isSaved ? null : id })
  if (!isSaved) {
    visit = await visitMutations.update({ id, status: VISIT_STATUS.InProgress })
    useOtherDevices.setState({ oldMarkOf: null })
  }
  // What it has saved just now is no sign that it still records.
  useOtherDevices.setState({ length: { ...withRead(null, visit, Date.now()), grewAt: -Infinity } })
  getLiveVisitState().takeStored(visit)
  return isSaved
}
