import { readRecord, type ReadOptions } from '@/config/backend/answers'
import { apiClient } from '@/config/backend/api'
import { toSnakeCaseKeys } from '@/config/backend/key-case'
import { ownChange } from '@/config/queries/own-change'
import { findPatientFile } from '@/services/patient-files'
import { patientFileSchema, type PatientFile } from '@/services/patient-files/records'
import { toUploadError, UPLOAD_ERROR_CODE } from './upload-errors'
import { uploadToSlot, type OnProgress, type StoredFile } from './upload-to-slot'

interface Confirmation extends StoredFile {
  /** The assistant reads the file when a message names it. */
  holdReading?: true
}

const confirmPatientFile = (
  patientId: number,
  upload: Confirmation,
  options?: ReadOptions,
): Promise<PatientFile> =>
  ownChange(
    () =>
      readRecord(
        patientFileSchema,
        apiClient.post(`patients/${patientId}/files`, toSnakeCaseKeys(upload), options),
      ),
    { hasOwnLimit: true, find: () => findPatientFile(patientId, upload) },
  )

/** Saves the file on the patient. */
export async function uploadPatientFile(
  file: File,
  patientId: number,
  onProgress?: OnProgress,
  signal?: AbortSignal,
): Promise<PatientFile> {
  const upload = await uploadToSlot(file, { kind: 'patient', id: patientId }, { onProgress, signal })
  return confirmPatientFile(patientId, upload, { signal })
}

export interface ChatAttachmentUpload {
  chatId: number
  file: File
  /** The patient whose files the attachment also joins. */
  patientId: number | null
  onProgress?: OnProgress
  signal?: AbortSignal
}

export interface UploadedChatAttachment extends StoredFile {
  savedOnUpload: boolean
}

/** Uploads a file for a message. One that the patient has already is only sent to the chat. */
export async function uploadChatAttachment({
  chatId,
  file,
  patientId,
  onProgress,
  signal,
}: ChatAttachmentUpload): Promise<UploadedChatAttachment> {
  if (patientId !== null) {
    const upload = await uploadToSlot(file, { kind: 'patient', id: patientId }, { onProgress, signal })
    try {
      await confirmPatientFile(patientId, { ...upload, holdReading: true }, { signal })
      return { ...upload, savedOnUpload: true }
    } catch (failure) {
      if (toUploadError(failure).code !== UPLOAD_ERROR_CODE.Duplicate) throw failure
    }
  }
  return {
    ...(await uploadToSlot(file, { kind: 'chat', id: chatId }, { onProgress, signal })),
    savedOnUpload: false,
  }
}
