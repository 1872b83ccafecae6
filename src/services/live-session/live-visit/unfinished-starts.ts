import type { Visit } from '@/services/visits/records'
import { readLocal, removeLocal, writeLocal } from '@/utils/storage/local-storage'

// When only the answer to a start was lost, the backend calls a visit active although nobody records it.

const LATEST_KEY = 'halvend:unfinished-start'
const sentByThisPage = new Set<number>()

/** Gives whether one was sent before, and nobody heard that it was taken. */
export function startSent(visitId: number) {
  const isSentAgain = sentByThisPage.has(visitId) || readLocal(LATEST_KEY) === String(visitId)
  sentByThisPage.add(visitId)
  writeLocal(LATEST_KEY, String(visitId))
  return isSentAgain
}

export function startTaken(visitId: number) {
  sentByThisPage.delete(visitId)
  removeLocal(LATEST_KEY)
}

type Started = Pick<Visit, 'id' | 'duration'>

/** Whether the start may go on here: nobody has recorded the visit since. */
export const isStartUnfinished = ({ id, duration }: Started) => sentByThisPage.has(id) && duration === 0

/** No other device records it either, where the page was loaded anew because it seemed to hang. */
export const isOnlyStarted = ({ id, duration }: Started) =>
  readLocal(LATEST_KEY) === String(id) && duration === 0
