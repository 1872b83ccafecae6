import type { ChatMessage, SavedFile } from '@/services/assistant'
import { hasPageTotal, PATIENT_FILE_STATE, type PatientFileStatus } from '@/services/patient-files'

export interface FileBeingRead {
  name: string
  status: PatientFileStatus
}

type WithAttachments = Pick<ChatMessage, 'attachments'>

/** The names of a chat's files that are kept with the patient, by their ids. */
export function collectMessageFileNames(
  messages: readonly WithAttachments[],
  pendingFiles: readonly SavedFile[],
): Map<string, string> {
  const names = new Map(pendingFiles.map(({ id, name }) => [id, name]))
  for (const { name, patientFileId } of messages.flatMap(({ attachments }) => attachments)) {
    if (patientFileId) names.set(patientFileId, name)
  }
  return names
}

/** Until the backend says more. */
export const pendingFileStatus = (id: string): PatientFileStatus => ({
  id,
  state: PATIENT_FILE_STATE.Processing,
  failure: null,
  pagesRead: null,
  pagesTotal: null,
})

/** Nothing while the length of some file is unknown. */
export function getFileReadingSummary(
  files: readonly Pick<FileBeingRead, 'status'>[],
): { read: number; total: number } | null {
  if (files.some(({ status }) => status.pagesTotal === null)) return null
  const counted = files.map(({ status }) => status).filter(hasPageTotal)
  if (counted.length === 0) return null
  return {
    read: counted.reduce((sum, { pagesRead }) => sum + (pagesRead ?? 0), 0),
    total: counted.reduce((sum, { pagesTotal }) => sum + pagesTotal, 0),
  }
}
