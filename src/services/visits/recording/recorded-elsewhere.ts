import { z } from 'zod'
import { readLocalJson, writeLocal } from '@/utils/local-storage'
import type { Visit } from '../visit'
import { isLiveVisitStatus } from '../visit-status'

/** A recording saves itself every ten seconds, and a save may take its time. */
const SAVED_WITHIN_MS = 25_000

type Saved = Pick<Visit, 'id' | 'status' | 'updatedAt'>

/** The latest save of an open session came from another browser. */
export const isSavedElsewhere = (
  { id, status, updatedAt }: Saved,
  savedHereAt = lastSavedHereAt(id),
): boolean => isLiveVisitStatus(status) && Date.parse(updatedAt) > savedHereAt

/**
 * Whether another device records the visit at this moment: it was saved seconds ago, and not by this browser. What its
 * other windows do is told by their locks.
 */
export const isRecordedElsewhere = (visit: Saved, now: number, savedHereAt?: number) =>
  isSavedElsewhere(visit, savedHereAt) &&
  // A clock that is wrong by more tells nothing.
  Math.abs(now - Date.parse(visit.updatedAt)) < SAVED_WITHIN_MS

const MEMORY_KEY = 'halvend:saved-here'
const memorySchema = z.object({ visitId: z.number(), at: z.number() })

const remember = (memory: z.infer<typeof memorySchema>) => writeLocal(MEMORY_KEY, JSON.stringify(memory))

/** Of the backend's clock before this computer's. */
let leadMs = 0

export function rememberSavedHere({ id, updatedAt }: Pick<Visit, 'id' | 'updatedAt'>) {
  const at = Date.parse(updatedAt)
  leadMs = at - Date.now()
  remember({ visitId: id, at })
}

/** What a page sends when it is left arrives some time later, and nobody hears when. */
const LAST_SAVE_TAKES_MS = 5_000
export const rememberLastSave = (visitId: number) =>
  remember({ visitId, at: Date.now() + leadMs + LAST_SAVE_TAKES_MS })

/** This browser has recorded or changed the visit, as the latest one. */
export const isSavedHere = (visitId?: number) => visitId !== undefined && lastSavedHereAt(visitId) > -Infinity

function lastSavedHereAt(visitId: number) {
  const { data } = memorySchema.safeParse(readLocalJson(MEMORY_KEY))
  return data?.visitId === visitId ? data.at : -Infinity
}
