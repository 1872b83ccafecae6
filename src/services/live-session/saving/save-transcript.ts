import { isApiClientError } from '@/config/backend/api'
import { isUnreachable } from '@/services/autosave'
import {
  fetchVisit,
  isInterruptionsShorterError,
  isVisitAlreadyCompletedError,
  visitMutations,
} from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { unfinishedLines } from './kept-words'
import { recordingUpdateOf } from './recording-update'

/** `unreachable`: no answer came, and the lost connection is dealt with elsewhere. */
export type SaveResult =
  | { status: 'saved' | 'unreachable' | 'completedElsewhere' }
  | { status: 'refused'; error: unknown }

interface SaveOptions {
  /** Another window or device may have saved more since this page last heard of the visit. */
  readsFirst: boolean
  signal?: AbortSignal
}

export async function saveTranscript(
  visitId: number,
  { readsFirst, signal }: SaveOptions,
): Promise<SaveResult> {
  try {
    if (readsFirst) await takeInStored(visitId, signal)
    await sendRecording(visitId, signal)
    return { status: 'saved' }
  } catch (error) {
    if (isVisitAlreadyCompletedError(error)) return { status: 'completedElsewhere' }
    const hasNoAnswer = isApiClientError(error) && !error.response
    // The backend knows of more interruptions than this page. The next save reads them first.
    if (hasNoAnswer || isInterruptionsShorterError(error)) return { status: 'unreachable' }
    return { status: 'refused', error }
  }
}

/** A visit that can be reached but not read is still saved. */
async function takeInStored(visitId: number, signal?: AbortSignal) {
  try {
    getLiveVisitState().takeStored(await fetchVisit(visitId, { signal }), unfinishedLines())
  } catch (error) {
    if (isUnreachable(error)) throw error
  }
}

async function sendRecording(id: number, signal?: AbortSignal) {
  const live = getLiveVisitState()
  if (live.visitId !== id) return
  const update = recordingUpdateOf(live)
  await visitMutations.update({ id, ...update, signal })
  const now = getLiveVisitState()
  if (now.visitId !== id) return
  now.markRecordingSaved(live.transcript, update.duration)
  now.markRecordingInterruptionsSaved(live.recordingInterruptions)
}
