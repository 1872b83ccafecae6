import { useState, type ComponentProps } from 'react'
import { Button } from '@/components/kit/actions/button'
import { FormFrame } from '@/components/kit/forms/form-frame'
import { Icons } from '@/components/kit/foundations/icons'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import {
  trackRecordingUploadStarted,
  useAudioFileCheck,
  useStartAudioFileUpload,
} from '@/services/audio-upload'
import { AudioFileField } from './audio-file-field'

type ReplaceAudioDialogProps = Pick<ComponentProps<typeof Button>, 'size' | 'variant'> & {
  visitId: number
  label: string
}

/** Another file in place of the one that a session was made from. */
export function ReplaceAudioDialog({ visitId, label, size, variant }: ReplaceAudioDialogProps) {
  const [isOpen, setOpen] = useState(false)
  const startUpload = useStartAudioFileUpload()
  return (
    <Dialog.Root open={isOpen} onOpenChange={setOpen}>
      <Dialog.Trigger asChild>
        <Button size={size} variant={variant} PrefixIcon={<Icons.Upload />}>
          {label}
        </Button>
      </Dialog.Trigger>
      <Dialog.Content isDismissible={!startUpload.isPending}>
        <Dialog.Header>
          <Dialog.Title>{t('uploadAudio.replaceTitle')}</Dialog.Title>
          <Dialog.Description>{t('uploadAudio.replaceDescription')}</Dialog.Description>
        </Dialog.Header>
        <ReplaceAudioForm visitId={visitId} startUpload={startUpload} onUploading={() => setOpen(false)} />
      </Dialog.Content>
    </Dialog.Root>
  )
}

type ReplaceAudioFormProps = {
  visitId: number
  startUpload: ReturnType<typeof useStartAudioFileUpload>
  onUploading: () => void
}

function ReplaceAudioForm({ visitId, startUpload, onUploading }: ReplaceAudioFormProps) {
  const choice = useAudioFileCheck()

  /** The button, with this dialog, may be gone as soon as the session says that it is uploading. */
  async function upload() {
    choice.markSubmitted()
    const { file, check } = choice
    if (!file || !check?.isValid) return
    const { durationSeconds, extension } = check
    try {
      await startUpload.mutateAsync({ visitId, file, durationSeconds, extension })
      trackRecordingUploadStarted({ file, durationSeconds, isReplace: true })
      onUploading()
    } catch (error) {
      choice.showRequestError(error)
    }
  }

  return (
    <FormFrame className="contents" isSending={startUpload.isPending} onSubmit={upload}>
      <AudioFileField choice={choice} />
      <Dialog.Footer>
        <Button type="submit" disabled={choice.isChecking} isLoading={startUpload.isPending}>
          {t('uploadAudio.submit')}
        </Button>
      </Dialog.Footer>
    </FormFrame>
  )
}
