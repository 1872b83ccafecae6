import {
  AUDIO_UPLOAD_QUEUE_CONFIG,
  classifyAudioUploadError,
  completeVisitAudio,
  finishAudioPart,
  openAudioPart,
} from '@/services/visits'
import { createAudioUploadQueue } from './upload-queue'

/** The one queue of all recorded visits. */
export const audioUploadQueue = createAudioUploadQueue({
  ...AUDIO_UPLOAD_QUEUE_CONFIG,
  api: {
    startPart: openAudioPart,
    finishPart: finishAudioPart,
    completeAudio: completeVisitAudio,
    outcomeOf: classifyAudioUploadError,
  },
})
