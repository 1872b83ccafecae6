/*
 * Draws the patient's files beside a chat: filter chips, an area for uploads, two status strips
 * and the list. One filter state decides both which rows are built and whether the parts about
 * uploads have anything to show. `useRows` turns pending uploads and stored files into one kind of
 * row, and the rows' actions come back here as state that feeds the viewer dialog and the removal
 * dialog. Files dropped on the tab and files chosen in the drop area both end up in `uploads.add`.
 */
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import { Button } from '@/components/kit/actions/button'
import { FileDropOverlay } from '@/components/kit/files/file-drop-overlay'
import { useFileDrop } from '@/components/kit/files/use-file-drop'
import { Icons } from '@/components/kit/foundations/icons'
import { PatientFilesDropArea } from '@/components/patient-files/patient-files-drop-area'
import { RemoveFiles } from '@/components/patient-files/remove-files'
import { useFileActions } from '@/components/patient-files/use-file-actions'
import { useToday } from '@/hooks/use-now'
import { t } from '@/i18n'
import { PATIENT_FILE_ORIGIN, type PatientFile } from '@/services/patient-files'
import { formatPatientName, type Patient } from '@/services/patients'
import { FilesStatusStrip } from './files-status-strip'
import type { WorkspaceFiles } from './use-workspace-files'
import {
  fromGenerated,
  fromUpload,
  fromUploaded,
  WORKSPACE_FILTERS,
  type WorkspaceFile,
  type WorkspaceFilter,
} from './workspace-file'
import { WorkspaceFilesList } from './workspace-files-list'

type WorkspaceFilesTabProps = { files: WorkspaceFiles; patient: Patient }

export function WorkspaceFilesTab({ files, patient }: WorkspaceFilesTabProps) {
  const { uploads } = files
  const [filter, setFilter] = useState<WorkspaceFilter>('all')
  const [viewed, setViewed] = useState<ViewerFile | null>(null)
  // The one file handed to `RemoveFiles`, as a list of one. Null becomes an empty list, and
  // closing sets it back to null.
  const [leaving, setLeaving] = useState<PatientFile | null>(null)
  const rows = useRows(files, filter, { view: setViewed, askToRemove: setLeaving })
  // True for 'all' and 'uploaded'. Under 'generated' the drop area is not drawn and both strips
  // get a count of 0.
  const isWithUploads = filter !== 'generated'
  const { dropHandlers, isDragging } = useFileDrop({
    onDrop: (dropped) => {
      // Rows under 'generated' leave out pending uploads, so without this switch a file dropped
      // there would be taken without a row to show for it.
      setFilter('uploaded')
      uploads.add(dropped)
    },
  })
  return (
    <div {...dropHandlers} className="relative flex h-full min-h-0 flex-col gap-3">
      <FilterChips filter={filter} onChange={setFilter} />
      {isWithUploads && <PatientFilesDropArea noDrag onFiles={uploads.add} />}
      <FilesStatusStrip
        tone="processing"
        count={isWithUploads && uploads.isBulk ? uploads.processingCount : 0}
      />
      <FilesStatusStrip tone="failed" count={isWithUploads ? files.failedCount : 0} />
      <WorkspaceFilesList files={files} filter={filter} rows={rows}>
        <Button
          asChild
          variant="tertiary"
          size="sm"
          className="-ml-3 shrink-0 self-start"
          SuffixIcon={<Icons.ChevronRight />}
        >
          <Link to="/patients/$patientId" params={{ patientId: patient.id }} search={{ tab: 'patient-data' }}>
            {t('chat.workspace.files.viewAll')}
          </Link>
        </Button>
      </WorkspaceFilesList>
      {isDragging && (
        <FileDropOverlay>
          {t('chat.workspace.files.dropOverlay', { name: formatPatientName(patient) ?? '' })}
        </FileDropOverlay>
      )}
      <FileViewerDialog file={viewed} onClose={() => setViewed(null)} />
      <RemoveFiles patientId={patient.id} files={leaving ? [leaving] : []} onClose={() => setLeaving(null)} />
    </div>
  )
}

type RowActions = { view: (file: ViewerFile) => void; askToRemove: (file: PatientFile) => void }

/** What is on its way comes first. */
function useRows(
  { patientId, uploads, rowsOf }: WorkspaceFiles,
  filter: WorkspaceFilter,
  { view, askToRemove }: RowActions,
): WorkspaceFile[] {
  const actions = useFileActions(patientId, view)
  const today = useToday()
  // Must agree with `isWithUploads` in the tab, or rows of uploads would stand under a filter that
  // hides the rest about them.
  const pending = filter === 'generated' ? [] : uploads.pending
  // With two pending uploads and three stored files under 'all', the pending ones take the first
  // two places. A stored file that `uploads` still knows keeps the `localId` of its upload;
  // otherwise file 7 gets `uploaded-7`. `onRemove` has to follow the spread, so that removing goes
  // through the question even if `actions.uploaded` brings an `onRemove` of its own.
  return [
    ...pending.map((item) => fromUpload(item, { onRetry: uploads.retry, onRemove: uploads.remove })),
    ...rowsOf(filter).map((row) =>
      row.kind === PATIENT_FILE_ORIGIN.Generated
        ? fromGenerated(row.file, today, filter === 'all', actions.generated)
        : fromUploaded(row.file, today, uploads.uploadOf(row.file.id)?.localId ?? `uploaded-${row.file.id}`, {
            ...actions.uploaded,
            onRemove: askToRemove,
          }),
    ),
  ]
}

type FilterChipsProps = { filter: WorkspaceFilter; onChange: (filter: WorkspaceFilter) => void }

/**
 * Exactly the chip that equals the filter is pressed. Each label's key is built from the option,
 * so a new filter needs a text of the same name.
 */
const FilterChips = ({ filter, onChange }: FilterChipsProps) => (
  <div
    role="group"
    aria-label={t('chat.workspace.files.filters.label')}
    className="flex shrink-0 flex-wrap gap-1.5"
  >
    {WORKSPACE_FILTERS.map((option) => (
      <Button
        key={option}
        variant="chip"
        size="xs"
        className="px-2.5"
        PrefixIcon={option === 'generated' ? <Icons.Sparkles /> : undefined}
        aria-pressed={option === filter}
        onClick={() => onChange(option)}
      >
        {t(`chat.workspace.files.filters.${option}`)}
      </Button>
    ))}
  </div>
)
