/*
 * Shows a file name as a button when its name and MIME type count as previewable, and otherwise as
 * plain text with the same tooltip. So onView cannot be called from here for a file without a
 * preview.
 */
import { Button } from '@/components/kit/actions/button'
import { isPreviewableFile } from '@/components/file-viewer/viewer-file'
import { t } from '@/i18n'

/**
 * The label is also the name that the preview check sees, so a fallback text passed as label takes
 * part in that check.
 */
type PatientFileNameProps = { label: string; mimeType?: string | null; onView: () => void }

/** Opens the file, if it can be shown. */
export const PatientFileName = ({ label, mimeType, onView }: PatientFileNameProps) =>
  isPreviewableFile({ name: label, mimeType }) ? (
    <Button
      variant="tertiary"
      size="inline"
      title={label}
      aria-label={t('fileViewer.open', { name: label })}
      className="block max-w-full min-w-0 truncate text-left text-base-foreground wrap-anywhere max-md:text-left"
      onClick={onView}
    >
      {label}
    </Button>
  ) : (
    <span title={label} className="block truncate font-semibold wrap-anywhere max-md:whitespace-normal">
      {label}
    </span>
  )
