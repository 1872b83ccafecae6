import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { FileTypeBadge } from '@/components/file-viewer/file-type-badge'
import { isPreviewableFile } from '@/components/file-viewer/viewer-file'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { UploadStageLabel } from '@/components/patient-files/upload-stage-label'
import { t } from '@/i18n'
import { PatientFileRowMenu } from './patient-file-row-menu'
import type { WorkspaceFile } from './workspace-file'

/** The whole row opens the file, or what can be done with it. */
export function WorkspaceFileRow({ file }: { file: WorkspaceFile }) {
  const { name, mimeType, stage, note } = file
  return (
    <li
      data-slot="workspace-file-row"
      className="group/row relative flex h-[52px] items-center gap-3 rounded-lg px-2 has-[button]:hover:bg-base-background-hover"
    >
      <FileTypeBadge name={name} mimeType={mimeType} isFailed={stage?.isFailed} />
      <div className="grid min-w-0 grow">
        <span className="truncate text-sm font-medium">{name}</span>
        {stage ? (
          <UploadStageLabel {...stage} />
        ) : (
          <span className="truncate text-xs text-base-foreground-muted">{note}</span>
        )}
      </div>
      <RowActions file={file} />
    </li>
  )
}

function RowActions({ file }: { file: WorkspaceFile }) {
  const { name, stage, note, onView, onDownload, onRetry, onRemove } = file
  const tooltip = [name, stage?.label ?? note].join('\n')
  const menu = { onDownload, onRetry, onRemove }
  const isDownloadOnly = Boolean(onDownload && !onRetry && !onRemove)
  if (!onDownload && !onRetry && !onRemove) return null

  const actionLabel = isDownloadOnly
    ? t('chat.workspace.files.menu.downloadLabel', { name })
    : t('chat.workspace.files.menu.label', { name })

  if (onView && isPreviewableFile(file)) {
    return (
      <>
        <WholeRowButton title={tooltip} aria-label={t('fileViewer.open', { name })} onClick={onView} />
        {isDownloadOnly ? (
          <SideButton icon={<Icons.Download />} aria-label={actionLabel} onClick={onDownload} />
        ) : (
          <PatientFileRowMenu
            trigger={<SideButton icon={<Icons.MoreHorizontal />} aria-label={actionLabel} />}
            {...menu}
          />
        )}
      </>
    )
  }
  if (isDownloadOnly) {
    return <WholeRowButton title={tooltip} aria-label={actionLabel} onClick={onDownload} />
  }
  return (
    <PatientFileRowMenu trigger={<WholeRowButton title={tooltip} aria-label={actionLabel} />} {...menu} />
  )
}

const WholeRowButton = ({ className, ...props }: ComponentProps<'button'>) => (
  <button
    type="button"
    className={cn('absolute inset-0 rounded-lg focus-ring-inset', className)}
    {...props}
  />
)

const SideButton = ({ className, ...props }: ComponentProps<typeof IconButton>) => (
  <IconButton
    size="sm"
    className={cn(
      'relative shrink-0',
      // A mouse finds it on the way; until then the name has its room.
      'pointer-fine:not-data-[state=open]:group-[:not(:hover,:focus-within)]/row:sr-only',
      className,
    )}
    {...props}
  />
)
