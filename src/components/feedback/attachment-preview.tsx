import { IconButton } from '@/components/kit/actions/icon-button'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'

const LOOK = 'max-h-48 max-w-full rounded-lg border border-base-border'

/** Lets an element show a file of this computer, which has an address only as long as the element is there. */
const showFile = (file: File) => (element: HTMLImageElement | HTMLVideoElement | null) => {
  const url = URL.createObjectURL(file)
  element?.setAttribute('src', url)
  return () => URL.revokeObjectURL(url)
}

export const AttachmentPreview = ({ file, onRemove }: { file: File; onRemove: () => void }) => (
  <div className="relative w-fit">
    {file.type.startsWith('video/') ? (
      <video ref={showFile(file)} controls className={LOOK} />
    ) : (
      <img ref={showFile(file)} alt={t('feedback.attachmentPreviewAlt')} className={LOOK} />
    )}
    <IconButton
      variant="outline"
      size="xs"
      icon={<Icons.X />}
      aria-label={t('feedback.attachmentRemove')}
      className="absolute -top-2 -right-2 rounded-full shadow-sm"
      onClick={onRemove}
    />
  </div>
)
