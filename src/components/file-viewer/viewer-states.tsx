import type { ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { EmptyState } from '@/components/kit/status/empty-state'
import { Spinner } from '@/components/kit/status/spinner'
import { t } from '@/i18n'

export const FileViewerLoading = () => (
  <div role="status" aria-label={t('fileViewer.loading')} className="grid h-40 place-items-center">
    <Spinner className="print:hidden" />
    <p className="hidden print:block">{t('fileViewer.notOpen')}</p>
  </div>
)

export const FileViewerMessage = (props: ComponentProps<'p'>) => (
  <p className="m-auto p-10 text-center text-sm text-balance text-base-foreground-muted" {...props} />
)

/** The backend has lost the file. The assistant can write one of a chat again. */
export const FileGone = ({ isOfChat }: { isOfChat: boolean }) => (
  <ViewerProblem
    icon={Icons.FileMinus}
    title={t('fileViewer.gone.title')}
    description={isOfChat && t('fileViewer.gone.description')}
  />
)

type FetchFailedProps = { isOfChat: boolean; isRetrying: boolean; onRetry: () => void }

export const FetchFailed = ({ isOfChat, isRetrying, onRetry }: FetchFailedProps) => (
  <ViewerProblem
    icon={Icons.CloudOff}
    title={t('fileViewer.fetchFailed.title')}
    description={isOfChat && t('fileViewer.fetchFailed.description')}
    action={
      <Button variant="secondary" size="sm" isLoading={isRetrying} onClick={onRetry}>
        {t('common.retry')}
      </Button>
    }
  />
)

export const PreviewFailed = () => (
  <ViewerProblem
    icon={Icons.EyeOff}
    title={t('fileViewer.previewFailed.title')}
    description={t('fileViewer.previewFailed.description')}
  />
)

export const FileViewerLoadFailed = () => (
  <ViewerProblem
    icon={Icons.RefreshCw}
    title={t('fileViewer.loadFailed.title')}
    description={t('fileViewer.loadFailed.description')}
    action={
      <Button variant="secondary" size="sm" onClick={() => window.location.reload()}>
        {t('fileViewer.loadFailed.reload')}
      </Button>
    }
  />
)

const ViewerProblem = (state: ComponentProps<typeof EmptyState>) => (
  <EmptyState role="status" bordered={false} className="m-auto" {...state} />
)
