import type { ChatMessage, SavedFile } from '@/services/assistant'
import { isStillRead, usePatientFileStatuses } from '@/services/patient-files'
import { collectMessageFileNames, pendingFileStatus } from './file-reading'
import { FileReadingIndicator } from './file-reading-indicator'

interface ChatFilesReadingStatusProps {
  messages: readonly Pick<ChatMessage, 'attachments'>[]
  patientId: number
  /** Saved with the patient by the message that is being sent. */
  pendingFiles?: readonly SavedFile[]
}

type ChatFileReadingStatusProps = Omit<ChatFilesReadingStatusProps, 'patientId'> & {
  /** Null in a chat about the whole practice. */
  patientId: number | null
}

export const ChatFileReadingStatus = ({ patientId, ...chat }: ChatFileReadingStatusProps) =>
  patientId === null ? null : <ChatFilesReadingStatus patientId={patientId} {...chat} />

/** Tells which files of a chat the assistant does not know yet. */
export function ChatFilesReadingStatus({
  messages,
  patientId,
  pendingFiles = [],
}: ChatFilesReadingStatusProps) {
  const names = collectMessageFileNames(messages, pendingFiles)
  const { files, removedIds, isAnswered } = usePatientFileStatuses(
    patientId,
    [...names.keys()].map(pendingFileStatus),
  )
  const isKnown = ({ id }: { id: string }) => isAnswered || pendingFiles.some((file) => file.id === id)
  const read = files.filter((status) => isKnown(status) && !removedIds.has(status.id) && isStillRead(status))
  if (read.length === 0) return null
  return (
    <div role="status" aria-live="polite">
      <FileReadingIndicator files={read.map((status) => ({ status, name: names.get(status.id) ?? '' }))} />
    </div>
  )
}
