import { Button } from '@/components/kit/actions/button'
import { Dialog } from '@/components/kit/overlays/dialog'
import { t } from '@/i18n'
import { MIC_PERMISSION_STATE } from '@/services/onboarding'
import { openSupportChatWithMessage } from '@/services/support-chat'
import { MicrophoneSetupCard, type MicrophoneSetupCardProps } from './microphone-setup-card'
import { SetupDialogFrame } from './setup-dialog-frame'

type MicrophonePermissionDialogProps = MicrophoneSetupCardProps & { onClose: () => void }

/** Stays until the computer lets the application use the microphone: without it no session can be recorded. */
export function MicrophonePermissionDialog({ onClose, ...card }: MicrophonePermissionDialogProps) {
  const isGranted = card.status === MIC_PERMISSION_STATE.GRANTED
  return (
    <Dialog.Root open>
      <Dialog.Content size="xl" isDismissible={false} initialFocus="content" aria-describedby={undefined}>
        <SetupDialogFrame
          columns="one"
          eyebrow={t('microphone.permissionDialog.eyebrow')}
          title={t('microphone.permissionDialog.title')}
          hint={t(isGranted ? 'microphone.permissionDialog.hint' : 'microphone.permissionDialog.helpHint')}
          actions={
            isGranted ? (
              <Button onClick={onClose}>{t('microphone.permissionDialog.continue')}</Button>
            ) : (
              <Button variant="secondary" onClick={() => openSupportChatWithMessage()}>
                {t('microphone.permissionDialog.help')}
              </Button>
            )
          }
        >
          <MicrophoneSetupCard {...card} />
        </SetupDialogFrame>
      </Dialog.Content>
    </Dialog.Root>
  )
}
