import { toast } from 'sonner'
import { Icons } from '@/components/kit/foundations/icons'
import { track } from '@/config/analytics'
import { CHAT_SUGGESTED_ACTION } from '@/config/analytics/values'
import { t } from '@/i18n'
import type { SuggestedAction } from '@/services/assistant'
import { useDrivePicker } from '@/services/connectors'
import { useConnectorTurn } from './connector-turn'
import { SuggestedActionButton } from './suggested-action-button'

interface ShareDriveFilesActionProps {
  action: Extract<SuggestedAction, { kind: 'share_drive_files' }>
  chatId: number | null
}

/** Lets the clinician pick the files that the assistant asks for. */
export function ShareDriveFilesAction({ action, chatId }: ShareDriveFilesActionProps) {
  const { isOpening, pick } = useDrivePicker()
  const { sendEvent } = useConnectorTurn()

  async function share() {
    track('chat_suggested_action_clicked', {
      chat_id: chatId,
      action_type: CHAT_SUGGESTED_ACTION.SHARE_DRIVE_FILES,
    })
    const files = await pick({ fileIds: action.fileIds, query: action.query })
    if (files?.length) sendEvent({ kind: 'drive_files_shared', files })
  }

  return (
    <SuggestedActionButton
      icon={<Icons.GoogleDriveLogoIcon />}
      label={action.label}
      isDisabled={isOpening}
      onClick={() => void share().catch(() => toast.error(t('settings.connections.pickerError')))}
    />
  )
}
