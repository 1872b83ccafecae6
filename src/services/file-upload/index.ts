export { fileCategoryOf, PATIENT_FILE_ACCEPT, PATIENT_FILE_ACCEPT_BY_MIME } from './file-types'
export {
  isRetryableUploadError,
  UPLOAD_ERROR_CODE,
  uploadErrorMessage,
  type UploadError,
  type UploadErrorCode,
} from './upload-errors'
export { uploadChatAttachment } from './upload-file'
export { createUploadQueue, type UploadItem, type UploadQueue } from './upload-queue'
export { usePatientFileUploads, type PatientFileUpload } from './use-patient-file-uploads'
