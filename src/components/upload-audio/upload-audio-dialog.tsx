import { useState } from 'react'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import { PARTICIPANT_MODE, type ParticipantMode } from '@/services/visits'
import { UploadAudioForm } from './upload-audio-form'

type UploadAudioDialogProps = {
  open: boolean
  onOpenChange: (isOpen: boolean) => void
  participantMode?: ParticipantMode
  patientId?: number
}

/** Makes a session of an audio file. */
export function UploadAudioDialog({
  open,
  onOpenChange,
  participantMode = PARTICIPANT_MODE.Individual,
  patientId,
}: UploadAudioDialogProps) {
  const [isUploading, setUploading] = useState(false)
  return (
    <Dialog.Root open={open} onOpenChange={onOpenChange}>
      <Dialog.Content size="medium" isDismissible={!isUploading}>
        <Dialog.Header>
          <Dialog.Title>{t('uploadAudio.title')}</Dialog.Title>
          <Dialog.Description>{t('uploadAudio.description')}</Dialog.Description>
        </Dialog.Header>
        <UploadAudioForm
          participantMode={participantMode}
          patientId={patientId}
          isUploading={isUploading}
          onUploadingChange={setUploading}
          onUploaded={() => onOpenChange(false)}
        />
      </Dialog.Content>
    </Dialog.Root>
  )
}
