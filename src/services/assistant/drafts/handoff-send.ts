import type { ChatDepth } from '../stream/chat-depth'
import { setComposerDraft } from './chat-draft'
import { useOpenChatPage } from './open-chat-page'
import { startHandoff } from './start-handoff'

interface HandoffScreen {
  attachments: { files: readonly File[]; reset: () => void }
  chatId: number | null
  /** The chat that the screen has just made. */
  createdChatId: number | null
  draftKey?: string
  evidence: boolean
  /** Puts the screen into the look in which it is left. */
  markLeaving: () => void
}

/** Sends a message that names a patient: it goes on in the chat of that patient. */
export function useHandoffSend(screen: HandoffScreen) {
  const openChatPage = useOpenChatPage()
  return async (message: string, patientId: number, depth: ChatDepth, messageWithMention?: string) => {
    const { attachments, draftKey, evidence, markLeaving } = screen
    const handoffFromChatId = screen.chatId ?? screen.createdChatId
    if (handoffFromChatId !== null) {
      const content = messageWithMention || message
      void startHandoff({ chatId: handoffFromChatId, content, draft: message || null, patientId })
    }
    const delivery = handoffFromChatId === null && message.trim() ? 'send' : 'compose'
    const { files } = attachments
    openChatPage({ delivery, depth, evidence, files, handoffFromChatId, message, patientId }, markLeaving)
    attachments.reset()
    if (draftKey) setComposerDraft(draftKey, '')
    return { accepted: true as const }
  }
}
