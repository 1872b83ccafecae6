import { audioUploadQueue } from '@/services/audio-upload'
import { registerUnfinishedWork } from '@/services/unfinished-work'
import { isRunningVisitStatus } from '@/services/visits'
import { whenTrue } from '@/utils/when-true'
import { isAnySessionEnding, whenSessionsHaveEnded } from '../end/ending'
import { getLiveVisitState } from '../live-visit/live-visit-store'
import { hasLiveVisit } from '../live-visit/recording-guards'
import { hasUnsavedRecording } from '../live-visit/recording'
import { hasUnsavedNotes } from '../live-visit/records'
import { stopAndSaveLiveVisit } from '../saving/stop-and-save'

// A session of which everything is saved is asked about only before its page closes: it stays open for its person.
registerUnfinishedWork({
  kind: 'session',
  isUnfinished: () => hasLiveVisit(),
  isLostBy: (wayOut) => wayOut === 'closing',
})

registerUnfinishedWork({
  kind: 'session',
  isUnfinished() {
    const live = getLiveVisitState()
    const hasUnsaved = hasUnsavedRecording(live) || hasUnsavedNotes(live)
    return isRunningVisitStatus(live.visitStatus) || (hasLiveVisit() && hasUnsaved)
  },
  finish: stopAndSaveLiveVisit,
  isLostBy: (wayOut) => wayOut === 'closing',
})

// Over a weak line the last words may take minutes, while the clinician goes on.
registerUnfinishedWork({
  kind: 'audio',
  isUnfinished: isAnySessionEnding,
  finish: whenSessionsHaveEnded,
  isLostBy: (wayOut) => wayOut === 'closing',
})

registerUnfinishedWork({
  kind: 'audio',
  isUnfinished: audioUploadQueue.hasAudioToSend,
  finish() {
    void audioUploadQueue.pump()
    return whenTrue(() => !audioUploadQueue.hasAudioToSend(), audioUploadQueue.onAudioToSendChange)
  },
  isLostBy: (wayOut) => wayOut === 'closing',
})
