import { useState } from 'react'
import { FileViewerBody, type FileContentQuery } from '@/components/file-viewer/file-viewer-body'
import { FileViewerDialog } from '@/components/file-viewer/file-viewer-dialog'
import type { ViewerFile } from '@/components/file-viewer/viewer-file'
import { overlayButtonVariants } from '@/components/kit/actions/card-button'
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { isNotFoundError } from '@/config/backend/api'
import { t } from '@/i18n'
import { FileCardFrame, type FileCardProps } from './file-card-frame'

/** The full screen has more room. */
const PREVIEW_MAX_WIDTH = 560

interface PreviewedFileCardProps {
  card: FileCardProps
  file: ViewerFile
  query: FileContentQuery
}

export function PreviewedFileCard({ card, file, query }: PreviewedFileCardProps) {
  const [hasPreview, setHasPreview] = useState(true)
  const [isFullScreen, setIsFullScreen] = useState(false)
  const { name } = card
  const isGone = isNotFoundError(query.error)
  const fullScreenLabel = t('fileViewer.openFullScreen', { name })
  return (
    <FileCardFrame
      {...card}
      isGone={isGone}
      fullScreenButton={
        !isGone && (
          <IconButton
            size="sm"
            icon={<Icons.Expand />}
            aria-label={fullScreenLabel}
            onClick={() => setIsFullScreen(true)}
          />
        )
      }
      previewToggle={
        <IconButton
          size="sm"
          icon={hasPreview ? <Icons.ChevronUp /> : <Icons.ChevronDown />}
          aria-label={t(hasPreview ? 'fileViewer.hidePreview' : 'fileViewer.showPreview', { name })}
          aria-expanded={hasPreview}
          onClick={() => setHasPreview(!hasPreview)}
        />
      }
    >
      {hasPreview && (
        <div className="relative flex max-h-85 justify-center overflow-hidden border-t border-base-border bg-base-background-muted">
          <FileViewerBody file={file} query={query} maxWidth={PREVIEW_MAX_WIDTH} isCompact />
          {query.data && !isGone && (
            <PreviewButton label={fullScreenLabel} onClick={() => setIsFullScreen(true)} />
          )}
        </div>
      )}
      <FileViewerDialog file={isFullScreen && !isGone ? file : null} onClose={() => setIsFullScreen(false)} />
    </FileCardFrame>
  )
}

/** Lies over the preview, whose lower edge fades away. */
const PreviewButton = ({ label, onClick }: { label: string; onClick: () => void }) => (
  <>
    <span
      aria-hidden
      className="pointer-events-none absolute inset-x-0 bottom-0 h-16 bg-linear-to-t from-base-background-muted to-transparent print:hidden"
    />
    <button
      type="button"
      aria-label={label}
      className={overlayButtonVariants({ className: 'cursor-zoom-in' })}
      onClick={onClick}
    />
  </>
)
