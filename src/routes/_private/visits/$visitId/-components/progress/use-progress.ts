import { FILE_UPLOAD_STATUS, useAudioFileUpload } from '@/services/audio-upload'
import type { VisitDetail } from '@/services/visits'
import { viewProgress } from './progress-view'

/** How far the transcription is, and the file that this page sends or has stopped sending for it. */
export function useProgress(visit: VisitDetail) {
  const upload = useAudioFileUpload(visit.id)
  return { upload, view: viewProgress(visit, upload?.status === FILE_UPLOAD_STATUS.SENDING) }
}
