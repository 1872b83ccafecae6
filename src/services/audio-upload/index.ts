export { audioUploadQueue, openAudioUploadQueue } from './audio-upload-queue'
export {
  cancelAudioFileUpload,
  FILE_UPLOAD_STATUS,
  onFileUploaded,
  resumeAudioFileUpload,
  startBackgroundFileUpload,
  useAudioFileUpload,
  type FileUpload,
} from './file/file-uploads'
