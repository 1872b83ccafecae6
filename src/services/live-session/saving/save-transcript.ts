import { isApiClientError } from '@/config/backend/api'
import {
  fetchVisit,
  isInterruptionsShorterError,
  isVisitAlreadyCompletedError,
  visitMutations,
} from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import type { LiveVisit } from '../live-visit/records'
import { recordingUpdateOf } from './recording-update'

/** `unreachable`: no answer came, and the lost connection is dealt with elsewhere. */
export type SaveResult =
  | { status: 'saved' | 'unreachable' | 'completedElsewhere' }
  | { status: 'refused'; error: unknown }

/** Sends one state of the visit being recorded, and notes in the store what the backend has now. */
export async function saveTranscript(
  visitId: number,
  live: LiveVisit,
  signal?: AbortSignal,
): Promise<SaveResult> {
  const update = recordingUpdateOf(visitId, live)
  try {
    await visitMutations.update({ ...update, signal })
  } catch (error) {
    if (isVisitAlreadyCompletedError(error)) return { status: 'completedElsewhere' }
    if (isInterruptionsShorterError(error)) return reseedRecordingInterruptions(visitId)
    const hasNoAnswer = isApiClientError(error) && !error.response
    return hasNoAnswer ? { status: 'unreachable' } : { status: 'refused', error }
  }
  const now = getLiveVisitState()
  if (now.visitId === visitId) {
    now.markRecordingSaved(live.transcript, update.duration)
    now.markRecordingInterruptionsSaved(live.recordingInterruptions)
  }
  return { status: 'saved' }
}

/** The backend knows of more interruptions than this page, for instance from before a reload. */
async function reseedRecordingInterruptions(visitId: number): Promise<SaveResult> {
  const visit = await fetchVisit(visitId).catch(() => null)
  const live = getLiveVisitState()
  if (visit && live.visitId === visitId) live.seedRecordingInterruptions(visit.recordingInterruptions ?? [])
  return { status: 'unreachable' }
}
