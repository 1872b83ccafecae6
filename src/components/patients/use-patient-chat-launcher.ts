import { writeInPanel } from '@/components/assistant/panel/write-in-panel'
import { useAssistantPanelStore } from '@/services/layout'

/** Opens the assistant beside the page with a chat about this patient. */
export function usePatientChatLauncher(patientId: number) {
  const { rememberChat, forgetChat, open } = useAssistantPanelStore()
  return {
    openChat: (chatId: number) => {
      rememberChat(patientId, chatId)
      open()
    },
    /** Without a remembered chat, the panel begins a new one. */
    startChat: () =>
      writeInPanel(() => {
        forgetChat(patientId)
        open()
      }),
  }
}
