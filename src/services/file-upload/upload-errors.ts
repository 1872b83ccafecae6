import { statusOf } from '@/config/backend/api'
import { apiErrorCode } from '@/config/backend/api-error-code'
import { t } from '@/i18n'

export const UPLOAD_ERROR_CODE = {
  Duplicate: 'patient_file_duplicate',
  Unsupported: 'unsupported_file',
  AlreadyConfirmed: 'upload_already_confirmed',
  Failed: 'upload_failed',
  NotFound: 'upload_not_found',
  StorageUnavailable: 'upload_storage_unavailable',
  TooLarge: 'upload_too_large',
  TypeMismatch: 'upload_type_mismatch',
} as const
export type UploadErrorCode = (typeof UPLOAD_ERROR_CODE)[keyof typeof UPLOAD_ERROR_CODE]

export interface UploadError {
  code: UploadErrorCode
}

/** Thrown before anything is sent. */
export class UnsupportedUploadError extends Error {
  override name = 'UnsupportedUploadError'
  readonly code = UPLOAD_ERROR_CODE.Unsupported

  constructor() {
    super('The file type is not supported')
  }
}

const { Unsupported, Failed, ...BACKEND_CODES } = UPLOAD_ERROR_CODE

export function toUploadError(failure: unknown): UploadError {
  if (failure instanceof UnsupportedUploadError) return { code: Unsupported }
  const answered = apiErrorCode(failure)
  const code = Object.values(BACKEND_CODES).find((known) => known === answered)
  if (code) return { code }
  return { code: statusOf(failure) === 422 ? Unsupported : Failed }
}

export const uploadErrorMessage = ({ code }: UploadError) => t(`patientFiles.uploadErrors.${code}`)

const RETRYABLE = new Set<UploadErrorCode>([
  Failed,
  UPLOAD_ERROR_CODE.NotFound,
  UPLOAD_ERROR_CODE.StorageUnavailable,
])

/** Whether the same file may get through at another try. */
export const isRetryableUploadError = (error: UploadError | null | undefined) =>
  !error || RETRYABLE.has(error.code)
