export { audioUploadQueue, openAudioUploadQueue } from './audio-upload-queue'
