import { isUserAway, userOfPage } from '@/services/auth'
import {
  AUDIO_UPLOAD_QUEUE_CONFIG,
  classifyAudioUploadError,
  completeVisitAudio,
  fetchVisit,
  finishAudioPart,
  isLiveVisitStatus,
  noteLostWords,
  openAudioPart,
} from '@/services/visits'
import { heldTabLocks, holdTabLock } from '@/utils/tab-lock'
import { openBrowserDisk } from './kept/browser-disk'
import { keepOnDisk } from './kept/audio-on-disk'
import { keepForReload, recallAfterReload } from './kept/reload-memory'
import { createAudioUploadQueue } from './upload-queue'

/** Held by each page that keeps audio on disk, as long as it lives. */
const LOCK = 'halvend:recorded-audio/'

function copyToDisk() {
  const disk = openBrowserDisk()
  if (!disk) return undefined
  const page = LOCK + crypto.randomUUID()
  holdTabLock(page)
  return keepOnDisk({
    disk,
    page,
    livingPages: heldTabLocks,
    user: () => (isUserAway() ? undefined : userOfPage()),
    onLost: noteLostWords,
  })
}

/** For each load of the page one queue, which goes on where the one before it stopped. */
export function openAudioUploadQueue() {
  const disk = copyToDisk()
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
