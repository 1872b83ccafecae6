import {
  AUDIO_UPLOAD_QUEUE_CONFIG,
  classifyAudioUploadError,
  completeVisitAudio,
  finishAudioPart,
  openAudioPart,
} from '@/services/visits'
import { keepForReload, recallAfterReload } from './reload-memory'
import { createAudioUploadQueue } from './upload-queue'

/** For each load of the page one queue, which goes on where the one before it stopped. */
export function openAudioUploadQueue() {
  const queue = createAudioUploadQueue({
    ...AUDIO_UPLOAD_QUEUE_CONFIG,
    api: {
      startPart: openAudioPart,
      finishPart: finishAudioPart,
      completeAudio: completeVisitAudio,
      outcomeOf: classifyAudioUploadError,
    },
    recalled: recallAfterReload(),
  })
  globalThis.addEventListener?.('pagehide', () => keepForReload(queue.recordings()))
  return queue
}

export const audioUploadQueue = openAudioUploadQueue()
