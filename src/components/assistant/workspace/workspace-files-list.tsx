import type { ReactNode } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Skeleton } from '@/components/kit/status/skeleton'
import { useMeasuredHeight } from '@/hooks/use-measured-size'
import { t } from '@/i18n'
import type { WorkspaceFiles } from './use-workspace-files'
import type { WorkspaceFile, WorkspaceFilter } from './workspace-file'
import { WorkspaceFileRow } from './workspace-file-row'
import { WorkspaceFilesEmpty } from './workspace-files-empty'

/** As the rows are drawn, also where the texts are set larger. */
const ROW_HEIGHT_PX = 52

type WorkspaceFilesListProps = {
  files: WorkspaceFiles
  filter: WorkspaceFilter
  rows: readonly WorkspaceFile[]
  /** Leads to those for which there is no room. */
  children: ReactNode
}

export function WorkspaceFilesList({
  files: { uploadedQuery, generatedQuery },
  filter,
  rows,
  children,
}: WorkspaceFilesListProps) {
  const needed = [
    { query: uploadedQuery, error: t('patientFiles.loadError'), isNeeded: filter !== 'generated' },
    {
      query: generatedQuery,
      error: t('chat.workspace.files.generatedLoadError'),
      isNeeded: filter !== 'uploaded',
    },
  ].filter(({ isNeeded }) => isNeeded)
  if (needed.some(({ query }) => query.isPending)) return <RowsSkeleton />

  const failed = needed.filter(({ query }) => query.isLoadingError)
  if (rows.length === 0 && failed.length === 0) {
    return <WorkspaceFilesEmpty generated={filter === 'generated'} />
  }
  return (
    <>
      {rows.length > 0 && <FittingRows rows={rows} />}
      {failed.map(({ query, error }) => (
        <div key={error} role="alert" className="grid shrink-0 justify-items-start gap-2 text-sm">
          <p className="text-danger-foreground-subtle">{error}</p>
          <Button
            variant="secondary"
            size="xs"
            isLoading={query.isFetching}
            onClick={() => void query.refetch()}
          >
            {t('chat.retry')}
          </Button>
        </div>
      ))}
      {rows.length > 0 && children}
    </>
  )
}

/** Shows as many as there is room for. */
function FittingRows({ rows }: { rows: readonly WorkspaceFile[] }) {
  const [measure, height] = useMeasuredHeight()
  return (
    <ul
      ref={measure}
      className="-mx-2 min-h-[52px] flex-1 overflow-hidden"
      // One more than needed: in a zoomed window the measured height is a little less.
      style={{ maxHeight: rows.length * ROW_HEIGHT_PX + 1 }}
    >
      {rows.slice(0, Math.floor(height / ROW_HEIGHT_PX)).map((file) => (
        <WorkspaceFileRow key={file.key} file={file} />
      ))}
    </ul>
  )
}

const RowsSkeleton = () => (
  <div role="status" aria-label={t('patientFiles.loading')} className="grid gap-3">
    <Skeleton className="h-10" />
    <Skeleton className="h-10" />
    <Skeleton className="h-10" />
  </div>
)
