export { audioUploadQueue } from './audio-upload-queue'
