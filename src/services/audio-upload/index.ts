export { audioUploadQueue, openAudioUploadQueue } from './audio-upload-queue'
export {
  cancelAudioFileUpload,
  FILE_UPLOAD_STATUS,
  isAnyFileSending,
  onFileUploaded,
  resumeAudioFileUpload,
  startBackgroundFileUpload,
  useAudioFileUpload,
  useIsAnyFileSending,
  type FileUpload,
} from './file/file-uploads'
