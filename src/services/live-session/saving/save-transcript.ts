import { hasNoAnswer, isAnswerUnreadable } from '@/config/backend/failure-class'
import { isInterruptionsShorterError, isVisitAlreadyCompletedError, visitMutations } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { addToStored } from './add-to-stored'
import { recordingOf } from '../live-visit/recording'
import { tellOtherWindows } from './other-windows/window-news'
import { hasRecordedMore, recordingUpdateOf } from './recording-update'

/** `unreachable`: no answer came, and the lost connection is dealt with elsewhere. */
export type SaveResult =
  | { status: 'saved' | 'unreachable' | 'completedElsewhere' }
  | { status: 'refused'; error: unknown }

export async function saveTranscript(visitId: number, signal?: AbortSignal): Promise<SaveResult> {
  try {
    await addToStored(visitId, () => sendRecording(visitId, signal), signal)
    return { status: 'saved' }
  } catch (error) {
    if (isAnswerUnreadable(error)) return { status: 'saved' }
    if (isVisitAlreadyCompletedError(error)) return { status: 'completedElsewhere' }
    // The backend knows of more interruptions than this page. The next save reads them first.
    if (hasNoAnswer(error) || isInterruptionsShorterError(error)) return { status: 'unreachable' }
    return { status: 'refused', error }
  }
}

/** A page that was left may have saved last, and without what another window had saved just before. */
export const sendWhatIsMissing = (visitId: number) =>
  addToStored(visitId, async () => {
    if (hasRecordedMore(getLiveVisitState())) await sendRecording(visitId)
  })

async function sendRecording(id: number, signal?: AbortSignal) {
  const live = getLiveVisitState()
  if (live.visitId !== id) return
  const sentAt = Date.now()
  const visit = await visitMutations.update({ id, ...recordingUpdateOf(live, sentAt), signal })
  tellOtherWindows({ type: 'saved', visit })
  const now = getLiveVisitState()
  if (now.visitId !== id) return
  now.markRecordingSaved(recordingOf(live, sentAt))
}
