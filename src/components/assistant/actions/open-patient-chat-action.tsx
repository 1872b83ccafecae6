import { Icons } from '@/components/kit/foundations/icons'
import { track } from '@/config/analytics'
import { CHAT_ENTRY_POINT, CHAT_SUGGESTED_ACTION } from '@/config/analytics/values'
import { CHAT_DEPTH, useOpenChatPage, type SuggestedAction } from '@/services/assistant'
import { SuggestedActionButton } from './suggested-action-button'

interface OpenPatientChatActionProps {
  action: Extract<SuggestedAction, { kind: 'open_patient_chat' }>
  chatId: number | null
}

/** Asks the assistant in the chat of the patient, or leads there. */
export function OpenPatientChatAction({ action, chatId }: OpenPatientChatActionProps) {
  const openChatPage = useOpenChatPage({ entryPoint: CHAT_ENTRY_POINT.SUGGESTED_ACTION })
  return (
    <SuggestedActionButton
      icon={<Icons.User />}
      label={action.label}
      isExternal
      onClick={() => {
        track('chat_suggested_action_clicked', {
          chat_id: chatId,
          action_type: CHAT_SUGGESTED_ACTION.OPEN_PATIENT_CHAT,
        })
        openChatPage({
          delivery: 'send',
          depth: CHAT_DEPTH.quick,
          evidence: false,
          files: [],
          message: action.prompt ?? '',
          patientId: action.patientId,
        })
      }}
    />
  )
}
