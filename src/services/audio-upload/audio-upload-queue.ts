import {
  AUDIO_UPLOAD_QUEUE_CONFIG,
  classifyAudioUploadError,
  completeVisitAudio,
  fetchVisit,
  finishAudioPart,
  isLiveVisitStatus,
  openAudioPart,
} from '@/services/visits'
import { openPageDisk } from './kept/page-disk'
import { keepForReload, recallAfterReload } from './kept/reload-memory'
import { createAudioUploadQueue } from './upload-queue'

/** For each load of the page one queue, which goes on where the one before it stopped. */
export function openAudioUploadQueue() {
  const disk = openPageDisk('recorded-audio')
  const queue = createAudioUploadQueue({
    ...AUDIO_UPLOAD_QUEUE_CONFIG,
    api: {
      startPart: openAudioPart,
      finishPart: finishAudioPart,
      completeAudio: completeVisitAudio,
      isVisitOver: async (visitId) => !isLiveVisitStatus((await fetchVisit(visitId)).status),
      outcomeOf: classifyAudioUploadError,
    },
    recalled: recallAfterReload(disk),
    disk,
  })
  // Of a tab that is closed only the disk stays, and nothing gets there any more once the page goes.
  if (disk) globalThis.addEventListener?.('beforeunload', () => void disk.save())
  globalThis.addEventListener?.('pagehide', () => keepForReload(queue.recordings(), disk))
  return queue
}

export const audioUploadQueue = openAudioUploadQueue()
