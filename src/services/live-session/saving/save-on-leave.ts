import { isLiveVisitStatus, updateVisitOnLeave } from '@/services/visits'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasUnsavedNotes } from '../live-visit/records'
import { keepEarlierAudio } from './earlier-audio'
import { keepWords, unsavedWordsOf } from './kept-words'
import { tellOtherWindows } from './other-windows'
import { hasRecordedMore, recordingUpdateOf } from './recording-update'

/**
 * A reload or a closed tab would take along what was said since the last save, also while the session is being ended.
 * It is sent once more, and kept in the tab in case that fails.
 */
export function saveOnLeave() {
  const live = getLiveVisitState()
  const { visitId } = live
  if (visitId === null || !isLiveVisitStatus(live.visitStatus)) return
  keepEarlierAudio(visitId)
  const update = hasRecordedMore(live) ? recordingUpdateOf(live) : null
  if (update || hasUnsavedNotes(live)) {
    const words = unsavedWordsOf(visitId, live)
    keepWords(words)
    // Notes that are typed there are newer.
    tellOtherWindows({ type: 'left', words: { ...words, personalNotes: undefined } })
  }
  if (update) void updateVisitOnLeave({ id: visitId, ...update }).catch(() => {})
}
