import { z } from 'zod'
import { ownTimeOf } from '@/config/backend/backend-clock'
import { isLiveVisitStatus, type RecordingInterruption, type VisitDetail } from '@/services/visits/records'
import { readLocalJson, writeLocal } from '@/utils/storage/local-storage'
import { lastTakeoverAt } from '../../live-visit/takeover-steps'
import { isOnlyStarted } from '../../live-visit/unfinished-starts'

/**
 * Who records a session is told by its recording. Notes, name and patient are saved from any device, but:
 * - whoever goes on with what another device has recorded says so (`takeover-steps`), and remembers it. So the browser
 *   that knows the latest takeover has recorded last.
 * - only a recording makes a session longer. While that grows, somebody is heard.
 */

/** As it is stored, or as this page knows it. */
type Recorded = { recordingInterruptions?: readonly RecordingInterruption[] | null } & (
  | { id: number }
  | { visitId: number | null }
)
const idOf = (visit: Recorded) => ('id' in visit ? visit.id : visit.visitId)

const MEMORY_KEY = 'halvend:recorded-here'
const memorySchema = z.object({ visitId: z.number(), takenOverAt: z.number() })

const readMemory = () => readLocalJson(MEMORY_KEY, memorySchema)

const takeoverOf = ({ recordingInterruptions }: Recorded) =>
  lastTakeoverAt({ recordingInterruptions: recordingInterruptions ?? [] })

/** For its start, and for each takeover from here. */
export const rememberRecordedHere = (visit: Recorded) =>
  void writeLocal(MEMORY_KEY, JSON.stringify({ visitId: idOf(visit), takenOverAt: takeoverOf(visit) }))

/** Some time, by any window of this browser. */
export const wasRecordedHere = (visitId: number | undefined) =>
  visitId !== undefined && readMemory()?.visitId === visitId

/** No other device has recorded it since. */
export function isRecordedHereLast(visit: Recorded) {
  const memory = readMemory()
  return memory?.visitId === idOf(visit) && memory.takenOverAt === takeoverOf(visit)
}

/** The length of a session, as this page has read it last. Times are by this computer's clock. */
export interface KnownLength {
  visitId: number
  duration: number
  readAt: number
  grewAt: number
}

/** Of a session that this page reads for the first time, the latest change may be one of its recording. */
export function withRead(
  known: KnownLength | null,
  { id, duration, updatedAt }: Pick<VisitDetail, 'id' | 'duration' | 'updatedAt'>,
  now: number,
): KnownLength {
  const before = known?.visitId === id ? known : null
  const hasGrown = !before || duration > before.duration
  const grewAt = hasGrown ? Math.max(ownTimeOf(updatedAt), before?.readAt ?? 0) : before.grewAt
  return {
    visitId: id,
    duration: Math.max(duration, before?.duration ?? 0),
    readAt: now,
    grewAt: Math.min(grewAt, now),
  }
}

/** A recording saves itself every ten seconds, and a save may take its time. */
const GROWS_WITHIN_MS = 25_000

/** Another device records the visit at this moment. What other windows of this browser do is told by their locks. */
export const isGrowingElsewhere = (visit: VisitDetail, { grewAt }: KnownLength, now: number) =>
  isLiveVisitStatus(visit.status) &&
  !isRecordedHereLast(visit) &&
  !isOnlyStarted(visit) &&
  now - grewAt < GROWS_WITHIN_MS
