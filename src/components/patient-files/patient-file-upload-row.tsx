/*
 * Shows one upload as a list item whose layout follows its status. While it is queued or running
 * there is a text and a progress bar; after an error an alert takes the place of the bar, with a
 * retry button if the error allows one.
 */
import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { ProgressBar } from '@/components/kit/status/progress-bar'
import { t } from '@/i18n'
import { isRetryableUploadError, uploadErrorMessage, type PatientFileUpload } from '@/services/file-upload'

/**
 * onRetry gets the local id of the item and not the file.
 */
type PatientFileUploadRowProps = { item: PatientFileUpload; onRetry: (localId: string) => void }

/**
 * Any status other than 'queued' and 'error' is shown as a percentage: at progress 40 the text
 * gets percent 40 and the bar stands at 40 of 100. An error that cannot be retried leaves just the
 * name and the message.
 */
export function PatientFileUploadRow({ item, onRetry }: PatientFileUploadRowProps) {
  const { name } = item.file
  return (
    <li className="grid grid-cols-[minmax(0,1fr)] gap-1.5 rounded-lg border border-base-border p-3 text-sm">
      <div className="flex min-h-6 items-center gap-2">
        <span title={name} className="min-w-0 grow truncate font-medium">
          {name}
        </span>
        {item.status !== 'error' && (
          <span className="text-base-foreground-muted tabular-nums">
            {item.status === 'queued'
              ? t('patientFiles.uploads.queued')
              : t('patientFiles.uploads.progress', { percent: item.progress })}
          </span>
        )}
        {item.status === 'error' && isRetryableUploadError(item.error) && (
          <IconButton
            size="xs"
            variant="tertiary"
            icon={<Icons.RotateCcw />}
            aria-label={t('patientFiles.actions.retryUpload', { name })}
            onClick={() => onRetry(item.localId)}
          />
        )}
      </div>
      {item.status === 'error' ? (
        <p role="alert" className="text-danger-foreground-subtle">
          {uploadErrorMessage(item.error)}
        </p>
      ) : (
        <ProgressBar aria-label={name} value={item.progress} max={100} />
      )}
    </li>
  )
}
