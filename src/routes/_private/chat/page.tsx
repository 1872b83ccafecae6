import { getRouteApi, useLocation, useNavigate } from '@tanstack/react-router'
import { useEffect } from 'react'
import { useStore } from 'zustand'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import { CHAT_KIND, nextDraft, patientOfChat, useDraft, useKnownChat } from '@/services/assistant'
import { ChatConversation } from './-components/chat-conversation'
import { ChatWithoutPatient } from './-components/chat-without-patient'
import { PatientWorkspace } from './-components/patient-workspace'

const route = getRouteApi('/_private/chat')

/** The chat of the address, or a new one: about a patient when the address names one, else about the practice. */
export function ChatPage() {
  const { chatId: addressedId = null, patientId: addressedPatientId = null } = route.useSearch()
  const opening = useLocation({ select: ({ state }) => state.chatOpening })
  const { draft } = useDraft({ chatId: addressedId, patientId: addressedPatientId }, nextDraft)
  const { chatId } = useStore(draft.state)
  const chat = useKnownChat(chatId)

  // The address follows a moment after the chat was made.
  const navigate = useNavigate()
  useEffect(() => {
    if (chatId === addressedId) return
    const search = {
      ...(chatId !== null && { chatId }),
      ...(addressedPatientId !== null && { patientId: addressedPatientId }),
    }
    void navigate({ to: '/chat', search, replace: true, state: true })
  }, [chatId, addressedId, addressedPatientId, navigate])

  const patientId = patientOfChat(chat, addressedPatientId)
  if (chat?.kind === CHAT_KIND.patient && patientId === null) return <ChatWithoutPatient />
  return (
    // On a phone that lies on its side, banners scroll away before they leave no room for an answer.
    <div className="flex min-h-80 grow">
      <ChatConversation
        key={draft.id}
        draft={draft}
        patientId={patientId}
        opening={opening ?? { entryPoint: CHAT_ENTRY_POINT.CHAT_PAGE }}
      />
      {patientId !== null && <PatientWorkspace key={patientId} patientId={patientId} />}
    </div>
  )
}
