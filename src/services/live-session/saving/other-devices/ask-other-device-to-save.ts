import { create } from 'zustand'
import {
  fetchVisit,
  isPausedVisitStatus,
  isRecordedElsewhere,
  isSavedElsewhere,
  rememberSavedHere,
  VISIT_STATUS,
  visitMutations,
  type VisitDetail,
} from '@/services/visits'
import { pause, withTimeLimit } from '@/utils/waiting'
import { getLiveVisitState } from '../../live-visit/live-visit-store'
import { isListening } from '../../live-visit/records'

/**
 * What was said since the last save only the device knows that records, and a session takes nothing more once it has
 * ended. The devices talk through the stored visit. Before a session goes on or ends here:
 * 1. This device marks it as paused. Nobody else does: a pause is not stored.
 * 2. The one that records sees it within seconds. It stops, saves all that it has, and takes the mark away.
 * 3. Then the session goes on or ends here, at the latest when the other device must be gone.
 * 4. That one may only be out of reach, and still record: see `takeover-steps`.
 */

interface OtherDevices {
  /** The visit that another device records. */
  recordedVisitId: number | null
  /** The visit that it is asked to save. */
  askedVisitId: number | null
  /** The visit that another device has recorded last. If it goes on, it is taken over. */
  leftVisitId: number | null
}

export const useOtherDevices = create<OtherDevices>(() => ({
  recordedVisitId: null,
  askedVisitId: null,
  leftVisitId: null,
}))

/** A device needs this long at most to see the mark, to get its last words and to save them. */
export const SAVED_AFTER_MS = 25_000
const LOOK_EVERY_MS = 1_000
/** Whoever pressed a button waits. */
const FIRST_LOOK_TAKES_MS = 2_000

export async function askOtherDeviceToSave(visitId: number) {
  const live = getLiveVisitState()
  if (live.visitId === visitId && isListening(live)) return
  const visit = await withTimeLimit(
    fetchVisit(visitId),
    FIRST_LOOK_TAKES_MS,
    'The visit took too long',
  ).catch(() => null)
  useOtherDevices.setState({ leftVisitId: !visit || isSavedElsewhere(visit) ? visitId : null })
  if (!visit) return
  live.takeStored(visit)
  if (!isRecordedElsewhere(visit, Date.now())) return
  useOtherDevices.setState({ askedVisitId: visitId })
  // A mark that can't be set changes nothing: the session goes on here with what is stored.
  await waitUntilSaved(visitId)
    .then(live.takeStored)
    .catch(() => {})
  useOtherDevices.setState({ askedVisitId: null, recordedVisitId: null })
}

async function waitUntilSaved(id: number) {
  const isMarked = ({ status }: Pick<VisitDetail, 'status'>) => isPausedVisitStatus(status)
  const until = Date.now() + SAVED_AFTER_MS
  let visit = await visitMutations.update({ id, status: VISIT_STATUS.Paused })
  while (isMarked(visit) && Date.now() < until) {
    await pause(LOOK_EVERY_MS)
    visit = await fetchVisit(id)
  }
  if (isMarked(visit)) return visitMutations.update({ id, status: VISIT_STATUS.InProgress })
  // The last save of the other device is no sign any more that it records.
  rememberSavedHere(visit)
  return visit
}
