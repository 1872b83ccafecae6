import { z } from 'zod'
import { readLocalJson, writeLocal } from '@/utils/local-storage'
import type { Visit } from '../visit'
import { VISIT_STATUS } from '../visit-status'

/** A recording saves itself every ten seconds, and a save may take its time. */
const SAVED_WITHIN_MS = 25_000

/**
 * Whether another device records the visit at this moment: it was saved seconds ago, and not by this browser. What its
 * other windows do is told by their locks.
 */
export function isRecordedElsewhere(
  { id, status, updatedAt }: Pick<Visit, 'id' | 'status' | 'updatedAt'>,
  now: number,
  savedHereAt = lastSavedHereAt(id),
) {
  const savedAt = Date.parse(updatedAt)
  // A clock that is wrong by more tells nothing.
  return (
    status === VISIT_STATUS.InProgress && savedAt > savedHereAt && Math.abs(now - savedAt) < SAVED_WITHIN_MS
  )
}

const MEMORY_KEY = 'halvend:saved-here'
const memorySchema = z.object({ visitId: z.number(), at: z.number() })

/** `at` is the time that the backend gave it. */
export const rememberSavedHere = (visitId: number, at: number) =>
  writeLocal(MEMORY_KEY, JSON.stringify({ visitId, at } satisfies z.infer<typeof memorySchema>))

/** This browser has recorded or changed the visit, as the latest one. */
export const isSavedHere = (visitId?: number) => visitId !== undefined && lastSavedHereAt(visitId) > -Infinity

function lastSavedHereAt(visitId: number) {
  const { data } = memorySchema.safeParse(readLocalJson(MEMORY_KEY))
  return data?.visitId === visitId ? data.at : -Infinity
}
