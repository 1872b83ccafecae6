import { t } from '@/i18n'
import {
  getContinueMode,
  type ChatAttachmentItem,
  type ChatDepth,
  type ChatStream,
  type ComposerDocument,
  type Draft,
  type useChatAttachments,
} from '@/services/assistant'
import type { ConnectorChatEvent } from '@/services/connectors'
import type { RetryRequest } from '../thread/turns'

interface OutgoingOptions {
  draft: Draft
  chatId: number | null
  stream: ChatStream
  attachments: ReturnType<typeof useChatAttachments>
  mode: { depth: ChatDepth; evidence: boolean }
}

export interface OutgoingMessage {
  message: string
  /** Where it was refused, it returns to the composer in this form. */
  document?: ComposerDocument
  items?: readonly ChatAttachmentItem[]
  depth?: ChatDepth
  evidence?: boolean
  connectorEvent?: ConnectorChatEvent
}

/** Everything that is asked of the assistant in one chat. What does not arrive comes back into the draft. */
export function useOutgoingMessages({ draft, chatId, stream, attachments, mode }: OutgoingOptions) {
  const { sendMessage, runFollowUp: startFollowUp } = stream.actions

  const send = ({ document, items = [], ...message }: OutgoingMessage) =>
    void draft.send(document, items, () =>
      sendMessage({
        ...mode,
        ...message,
        chatId: draft.ensureChat(),
        attachments: attachments.toUploads(items),
      }),
    )
  const runFollowUp = (chatId: number) => void draft.send(undefined, [], () => startFollowUp(chatId))

  const retry = (request: RetryRequest) => {
    if (request.kind === 'message') send({ message: request.text })
    else if (request.kind === 'continue') {
      send({ message: t('chat.continue.message'), ...getContinueMode(chatId, stream.lastTurn) })
    } else if (chatId !== null) runFollowUp(chatId)
  }
  return { send, runFollowUp, retry }
}
