/*
 * Ties the files of one patient together: filters, notices, selection bar, paged table, viewer and
 * removal dialog. The view feeds the query, the query feeds the table, and the row actions come
 * back as state held here. Setting `viewed` opens the viewer and filling `leaving` opens the
 * removal dialog; resetting them closes both.
 */
import { useState } from 'react'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { ListLoadError } from '@/components/lists/list-error'
import { ListSkeleton } from '@/components/lists/list-skeleton'
import { PagedList } from '@/components/lists/paged-list'
import { usePatientChatLauncher } from '@/components/patients/use-patient-chat-launcher'
import { t } from '@/i18n'
import type { PatientFile } from '@/services/patient-files'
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
  // The selection is tied to this string. Serialising makes two views with the same contents
  // equal, even when the filter object is a new one.
  const { selectedIds, toggleSelected, clearSelection } = useFileSelection(
    JSON.stringify([page, filter, source]),
  )
  // Turns ids back into files and ignores ids that are not among the uploaded ones: with a and b
  // selected and a and c in the list, only a remains. The bar therefore counts files that are
  // really there.
  const selected = list.uploaded.filter(({ id }) => selectedIds.has(id))
  // Files that await confirmation. This is kept apart from the selection, because a single row can
  // be removed without being selected.
  const [leaving, setLeaving] = useState<readonly PatientFile[]>([])
  const [viewed, setViewed] = useState<ViewerFile | null>(null)
  // The setter lets the row actions open the viewer. Toggling and removing are added to the
  // uploaded actions further down, since they need the state of this component.
  const actions = useFileActions(patientId, setViewed)
  const { openChat } = usePatientChatLauncher(patientId)

  // The filter bar also stays while a search or filter is on and nothing matches; otherwise there
  // would be no way to undo it. It is hidden only when nothing narrows the list and there are no
  // files.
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
      <PagedList
        list={list}
        onPageChange={setPage}
        hasCompactPaging
        skeleton={<ListSkeleton label={t('patientFiles.loading')} rowCount={2} />}
        error={<ListLoadError title={t('patientFiles.loadError')} {...list.retry} />}
        empty={
          <EmptyState
            icon={Icons.FileText}
            title={t(isFiltered ? 'patientFiles.noMatches' : 'patientFiles.empty')}
          />
        }
      >
        <PatientFilesTable
          rows={list.items}
          selectedIds={selectedIds}
          readOnly={readOnly}
          uploadedActions={{
            ...actions.uploaded,
            onToggle: toggleSelected,
            // A list of one goes through the same dialog as a selection, but it does not clear the
            // selection afterwards, as `onRemovedMany` runs only after a removal of several.
            onRemove: (file) => setLeaving([file]),
          }}
          generatedActions={actions.generated}
          onOpenChat={openChat}
        />
      </PagedList>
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

/**
 * Can stand below its use because it is read only on rendering, when the module has already been
 * evaluated.
 */
const Notice = ({ children, role }: { children: string; role?: 'status' }) => (
  <p role={role} className="text-sm text-base-foreground-muted">
    {children}
  </p>
)
