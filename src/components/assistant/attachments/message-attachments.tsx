import { useState } from 'react'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import { isPreviewableFile, type ViewerFile } from '@/components/file-viewer/viewer-file'
import type { MessageAttachment } from '@/services/assistant'
import { usePatientFileStatuses } from '@/services/patient-files'
import { pendingFileStatus } from '../patient-header/file-reading'
import { AttachmentChip } from './attachment-chip'
import { MessageAttachmentList } from './message-attachment-list'
import { attachmentReadingLabel, isUnreadable, pileReadingLabel } from './reading-label'

interface MessageAttachmentsProps {
  attachments: readonly MessageAttachment[]
  patientId: number
}

/** The files of a message that the patient keeps: how far they are read, and a way to see them. */
export function MessageAttachments({ attachments, patientId }: MessageAttachmentsProps) {
  const [opened, setOpened] = useState<ViewerFile | null>(null)
  const fileIds = attachments.flatMap(({ patientFileId }) => patientFileId ?? [])
  const { files, removedIds, isAnswered } = usePatientFileStatuses(patientId, fileIds.map(pendingFileStatus))
  const kept = files.filter(({ id }) => !removedIds.has(id))
  const statusOf = (fileId: string) => (isAnswered ? files.find(({ id }) => id === fileId) : undefined)
  return (
    <>
      <MessageAttachmentList
        attachments={attachments}
        pileLabel={isAnswered ? pileReadingLabel(kept) : undefined}
        isOutstanding={({ patientFileId: id }) =>
          Boolean(id && !removedIds.has(id) && isUnreadable(statusOf(id)))
        }
      >
        {({ name, patientFileId: fileId }) => {
          if (!fileId) return <AttachmentChip name={name} />
          const isRemoved = removedIds.has(fileId)
          const status = statusOf(fileId)
          const open = () => setOpened({ name, source: { kind: 'patient', patientId, fileId } })
          return (
            <AttachmentChip
              name={name}
              label={attachmentReadingLabel(status, isRemoved)}
              isFailed={!isRemoved && isUnreadable(status)}
              onOpen={!isRemoved && isPreviewableFile({ name }) ? open : undefined}
            />
          )
        }}
      </MessageAttachmentList>
      <FileViewerDialog file={opened} onClose={() => setOpened(null)} />
    </>
  )
}
