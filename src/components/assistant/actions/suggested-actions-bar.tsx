import { SUGGESTED_ACTION_KIND, type SuggestedAction } from '@/services/assistant'
import { OpenPatientChatAction } from './open-patient-chat-action'

interface SuggestedActionsBarProps {
  actions: readonly SuggestedAction[]
  /** Null for a chat that is yet to be made. */
  chatId: number | null
}

/** What a finished answer offers to do next. */
export function SuggestedActionsBar({ actions, chatId }: SuggestedActionsBarProps) {
  const offered = actions.filter((action) => action.kind === SUGGESTED_ACTION_KIND.openPatientChat)
  if (offered.length === 0) return null
  return (
    <div data-slot="suggested-actions" className="flex flex-wrap gap-2">
      {offered.map((action) => (
        <OpenPatientChatAction key={`${action.kind}-${action.patientId}`} action={action} chatId={chatId} />
      ))}
    </div>
  )
}
