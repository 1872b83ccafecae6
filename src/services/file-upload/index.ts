export {
  fileCategoryOf,
  isDataFile,
  mimeTypeForFile,
  PATIENT_FILE_ACCEPT,
  PATIENT_FILE_ACCEPT_BY_MIME,
} from './file-types'
export { estimatePageCount } from './page-estimate'
export {
  isRetryableUploadError,
  toUploadError,
  UPLOAD_ERROR_CODE,
  uploadErrorMessage,
  type UploadError,
  type UploadErrorCode,
} from './upload-errors'
export { uploadChatAttachment, uploadPatientFile, type UploadedChatAttachment } from './upload-file'
export {
  createUploadQueue,
  UPLOAD_QUEUE_CONCURRENCY,
  type UploadItem,
  type UploadQueue,
  type UploadQueueOptions,
} from './upload-queue'
export { usePatientFileUploads, type PatientFileUpload } from './use-patient-file-uploads'
