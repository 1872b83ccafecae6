import type { UseQueryResult } from '@tanstack/react-query'
import { isNotFoundError } from '@/config/backend/api'
import { t } from '@/i18n'
import { FileViewerRenderer } from './file-viewer-renderer'
import { FILE_VIEWER_FORMAT, getFileViewerFormat, type ViewerFile } from './viewer-file'
import { FetchFailed, FileGone, FileViewerLoading, FileViewerMessage } from './viewer-states'

/** Larger ones would keep the reader busy for too long. */
const SHEET_PREVIEW_MAX_BYTES = 5 * 1024 * 1024

/** The content of a file as it is asked for; see `ViewerFileContent`. */
export type FileContentQuery = Pick<
  UseQueryResult<Blob>,
  'data' | 'error' | 'isPending' | 'isFetching' | 'refetch' | 'dataUpdatedAt'
>

type FileViewerBodyProps = {
  file: ViewerFile
  query: FileContentQuery
  maxWidth: number
  /** A glimpse in a card: the first page, the first rows. */
  isCompact?: boolean
}

export function FileViewerBody({ file, query, maxWidth, isCompact = false }: FileViewerBodyProps) {
  const { data: blob, error, isPending, isFetching, refetch, dataUpdatedAt } = query
  const format = getFileViewerFormat(file.name, file.mimeType)
  if (!format) return <FileViewerMessage>{t('fileViewer.unavailable')}</FileViewerMessage>
  if (isPending) return <FileViewerLoading />
  if (!blob) {
    const isOfChat = file.source.kind === 'chat'
    return isNotFoundError(error) ? (
      <FileGone isOfChat={isOfChat} />
    ) : (
      <FetchFailed isOfChat={isOfChat} isRetrying={isFetching} onRetry={() => void refetch()} />
    )
  }
  if (format === FILE_VIEWER_FORMAT.Sheet && blob.size > SHEET_PREVIEW_MAX_BYTES) {
    return <FileViewerMessage>{t('fileViewer.tooBig')}</FileViewerMessage>
  }
  return (
    <FileViewerRenderer
      // Other bytes begin anew.
      key={dataUpdatedAt}
      blob={blob}
      format={format}
      isCompact={isCompact}
      maxWidth={maxWidth}
    />
  )
}
