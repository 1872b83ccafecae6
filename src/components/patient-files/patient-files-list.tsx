import { useState } from 'react'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import { Pagination } from '@/components/kit/data/pagination'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { t } from '@/i18n'
import type { PatientFile } from '@/services/patient-files'
import { PatientFilesContent } from './patient-files-content'
import { PatientFilesFilterBar } from './patient-files-filter-bar'
import { PatientFilesSelectionBar } from './patient-files-selection-bar'
import { PatientFilesTable } from './patient-files-table'
import { RemoveFiles } from './remove-files'
import { useFileActions } from './use-file-actions'
import { useFileSelection } from './use-file-selection'
import { useFilesView } from './use-files-view'
import { usePatientFileList } from './use-patient-file-list'

type PatientFilesListProps = { patientId: number; readOnly: boolean }

export function PatientFilesList({ patientId, readOnly }: PatientFilesListProps) {
  const view = useFilesView()
  const list = usePatientFileList(patientId, view)
  const { page, filter, source, searchText, isFiltered, setPage } = view
  const { selectedIds, toggleSelected, clearSelection } = useFileSelection(
    JSON.stringify([page, filter, source]),
  )
  const selected = list.uploaded.filter(({ id }) => selectedIds.has(id))
  const [leaving, setLeaving] = useState<readonly PatientFile[]>([])
  const [viewed, setViewed] = useState<ViewerFile | null>(null)
  const actions = useFileActions(patientId, setViewed)
  const { openChat } = usePatientChatLauncher(patientId)

  return (
    <>
      {(searchText || isFiltered || list.hasFiles) && <PatientFilesFilterBar view={view} />}
      {list.meta?.searchTruncated && <Notice>{t('patientFiles.searchTruncated')}</Notice>}
      {list.meta?.statusUnavailable && <Notice role="status">{t('patientFiles.statusUnavailable')}</Notice>}
      {!readOnly && selected.length > 0 && (
        <PatientFilesSelectionBar
          patientId={patientId}
          files={selected}
          onRemove={() => setLeaving(selected)}
          onClear={clearSelection}
        />
      )}
      <PatientFilesContent
        listState={list.listState}
        isFiltered={isFiltered}
        onRetry={() => void list.refetch()}
      >
        <PatientFilesTable
          rows={list.rows}
          selectedIds={selectedIds}
          readOnly={readOnly}
          uploadedActions={{
            ...actions.uploaded,
            onToggle: toggleSelected,
            onRemove: (file) => setLeaving([file]),
          }}
          generatedActions={actions.generated}
          onOpenChat={openChat}
        />
      </PatientFilesContent>
      {list.meta && list.meta.lastPage > 1 && (
        <Pagination
          compact
          page={page}
          pageSize={list.meta.perPage}
          totalItems={list.meta.total}
          totalPages={list.meta.lastPage}
          onPageChange={setPage}
        />
      )}
      <FileViewerDialog file={viewed} onClose={() => setViewed(null)} />
      <RemoveFiles
        patientId={patientId}
        files={leaving}
        onClose={() => setLeaving([])}
        onRemovedMany={clearSelection}
      />
    </>
  )
}

const Notice = ({ children, role }: { children: string; role?: 'status' }) => (
  <p role={role} className="text-sm text-base-foreground-muted">
    {children}
  </p>
)
