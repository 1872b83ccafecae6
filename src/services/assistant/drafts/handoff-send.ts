import type { ChatDepth } from '../stream/chat-depth'
import { useOpenChatPage } from './open-chat-page'
import { startHandoff } from './start-handoff'

interface HandoffScreen {
  attachments: { files: readonly File[]; reset: () => void }
  chatId: number | null
  evidence: boolean
}

/** Sends a message that names a patient: it goes on in the chat of that patient. */
export function useHandoffSend({ attachments, chatId, evidence }: HandoffScreen) {
  const openChatPage = useOpenChatPage()
  return (text: string, patientId: number, depth: ChatDepth, textWithMention?: string) => {
    const { files } = attachments
    if (chatId === null) {
      const delivery = text.trim() ? 'send' : 'compose'
      openChatPage({ delivery, depth, evidence, files, message: text, patientId })
    } else {
      const content = textWithMention || text
      void startHandoff({ chatId, content, draft: text || null, patientId })
      // The summary of this chat comes with the clinician's own words.
      openChatPage({ delivery: 'compose', depth, evidence, files, message: '', patientId })
    }
    attachments.reset()
  }
}
