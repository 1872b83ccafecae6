/*
 * Lays out the given files as a table and picks the row component by the kind of each row. Both
 * kinds can open their chat, but selection and the read-only flag go only to uploaded files. The
 * middle column is hidden with the same classes in the header here and in the shared row, so the
 * two must change together.
 */
import { Table } from '@/components/kit/data/table'
import { t } from '@/i18n'
import { PATIENT_FILE_ORIGIN, type PatientFileRow } from '@/services/patient-files'
import { GeneratedFileRow, type GeneratedFileActions } from './generated-file-row'
import { UploadedFileRow, type UploadedFileActions } from './uploaded-file-row'

export type PatientFilesTableProps = {
  /**
   * `kind` decides which type `file` has, so it has to be tested before the file is used.
   */
  rows: readonly PatientFileRow[]
  /**
   * One id is enough to switch all uploaded rows to checkboxes: with 1 of 10 selected, isSelecting
   * is true for all ten.
   */
  selectedIds: ReadonlySet<string>
  /** Nothing can be changed: files are only viewed and downloaded. */
  readOnly: boolean
  uploadedActions: UploadedFileActions
  generatedActions: GeneratedFileActions
  onOpenChat: (chatId: number) => void
}

/**
 * Generated rows are keyed by chat and file, such as 7-3 for file 3 of chat 7, so equal file ids
 * from different chats do not clash.
 */
export const PatientFilesTable = ({
  rows,
  selectedIds,
  readOnly,
  uploadedActions,
  generatedActions,
  onOpenChat,
}: PatientFilesTableProps) => (
  <Table.Root size="sm">
    <Table.Header variant="list">
      <Table.Row>
        <Table.Head className="w-full">{t('patientFiles.table.name')}</Table.Head>
        <Table.Head className="hidden @xl/page:table-cell">{t('patientFiles.table.added')}</Table.Head>
        <Table.Head>
          <span className="sr-only">{t('patientFiles.table.actions')}</span>
        </Table.Head>
      </Table.Row>
    </Table.Header>
    <Table.Body>
      {rows.map((row) =>
        row.kind === PATIENT_FILE_ORIGIN.Generated ? (
          <GeneratedFileRow
            key={`${row.file.chatId}-${row.file.id}`}
            file={row.file}
            actions={generatedActions}
            onOpenChat={onOpenChat}
          />
        ) : (
          <UploadedFileRow
            key={row.file.id}
            file={row.file}
            isSelected={selectedIds.has(row.file.id)}
            isSelecting={selectedIds.size > 0}
            readOnly={readOnly}
            actions={uploadedActions}
            onOpenChat={onOpenChat}
          />
        ),
      )}
    </Table.Body>
  </Table.Root>
)
