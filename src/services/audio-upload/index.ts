export { audioUploadQueue, openAudioUploadQueue } from './audio-upload-queue'
export { owedAudioOnDisk } from './owed-audio-on-disk'
export {
  cancelAudioFileUpload,
  FILE_UPLOAD_STATUS,
  forgetAudioFileUpload,
  isAnyFileSending,
  onFileUploaded,
  resumeAudioFileUpload,
  useAudioFileUpload,
  useIsAnyFileSending,
  useStoppedFileUploads,
  type FileUpload,
} from './file/file-uploads'
export { AUDIO_FILE_EXTENSIONS } from './file/check-audio-file'
export { trackRecordingUploadRejected, trackRecordingUploadStarted } from './file/upload-reports'
export { useAudioFileCheck, type AudioFileChoice } from './file/use-audio-file-check'
export { useCreateVisitAndUpload } from './file/use-create-visit-and-upload'
export { useStartAudioFileUpload } from './file/use-start-audio-file-upload'
