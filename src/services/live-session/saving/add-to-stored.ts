import { isUnreachable } from '@/config/backend/failure-class'
import { fetchVisit } from '@/services/visits'
import { inTurn } from '@/utils/windows/tab-lock'
import { getLiveVisitState } from '../live-visit/live-visit-store'

/**
 * A session may be open in several windows, and every save replaces its whole transcript. So that none takes words
 * from another:
 * 1. One window records. Before another one goes on with the session or ends it, the others stop, save, and hand over
 *    what they could not save yet (`other-windows/`, `other-devices/`).
 * 2. No window saves from memory alone. They take turns, and each reads what is stored, adds what it has heard, sends
 *    the sum and tells the others of it. The end of a session is such a save, too.
 * 3. A page that is left cannot wait for its turn. It sends all that it knows, hands over what was not saved, and keeps
 *    that for the next page in its tab, or until its user is back (`left-page/`).
 */
export const addToStored = <Result>(visitId: number, send: () => Promise<Result>, signal?: AbortSignal) =>
  inSavingTurn(visitId, async () => {
    await takeInStored(visitId, signal)
    return send()
  })

export const inSavingTurn = <Result>(visitId: number, save: () => Promise<Result>) =>
  inTurn(`halvend:save-visit/${visitId}`, save)

/** A visit that can be reached but not read is still saved. */
export async function takeInStored(visitId: number, signal?: AbortSignal) {
  try {
    getLiveVisitState().takeStored(await fetchVisit(visitId, { signal }))
  } catch (error) {
    if (isUnreachable(error)) throw error
  }
}
