import { env } from '@/config/environment/env'
import { SUGGESTED_ACTION_KIND, type SuggestedAction } from '@/services/assistant'
import { ConnectConnectorAction } from './connect-connector-action'
import { OpenPatientChatAction } from './open-patient-chat-action'
import { ShareDriveFilesAction } from './share-drive-files-action'

interface SuggestedActionsBarProps {
  actions: readonly SuggestedAction[]
  /** Null for a chat that is yet to be made. */
  chatId: number | null
}

/** What a finished answer offers to do next. */
export function SuggestedActionsBar({ actions, chatId }: SuggestedActionsBarProps) {
  const offered = actions.filter(
    ({ kind }) => env.CONNECTORS_ENABLED || kind === SUGGESTED_ACTION_KIND.openPatientChat,
  )
  if (offered.length === 0) return null
  return (
    <div data-slot="suggested-actions" className="flex flex-wrap gap-2 empty:hidden">
      {offered.map((action) => (
        <OfferedAction key={keyOf(action)} action={action} chatId={chatId} />
      ))}
    </div>
  )
}

function OfferedAction({ action, chatId }: { action: SuggestedAction; chatId: number | null }) {
  switch (action.kind) {
    case SUGGESTED_ACTION_KIND.openPatientChat:
      return <OpenPatientChatAction action={action} chatId={chatId} />
    case SUGGESTED_ACTION_KIND.connectConnector:
      return <ConnectConnectorAction action={action} chatId={chatId} />
    case SUGGESTED_ACTION_KIND.shareDriveFiles:
      return <ShareDriveFilesAction action={action} chatId={chatId} />
  }
}

function keyOf(action: SuggestedAction): string {
  if (action.kind === SUGGESTED_ACTION_KIND.openPatientChat) return `${action.kind}-${action.patientId}`
  if (action.kind === SUGGESTED_ACTION_KIND.connectConnector) return `${action.kind}-${action.connector}`
  return [action.kind, action.label, action.fileIds?.join(',') ?? action.query].join('-')
}
