import { useState } from 'react'
import { CHAT_KIND, type Chat } from '@/services/assistant'
import { toggleSetMember, withSetMember } from './set-members'

export const CHAT_HISTORY_SECTION = { general: 'general', patients: 'patients' } as const
export type ChatHistorySectionKey = (typeof CHAT_HISTORY_SECTION)[keyof typeof CHAT_HISTORY_SECTION]

const ALL_SECTIONS: ReadonlySet<ChatHistorySectionKey> = new Set(Object.values(CHAT_HISTORY_SECTION))

interface ShownChat {
  /** Of the address; the chat itself may still load, or be gone. */
  chatId: number | undefined
  patientId: number | undefined
  activeChat: Chat | undefined
  isMissing: boolean
}

/** Which parts of the history are unfolded. Each chat that is opened unfolds where it stands, once. */
export function useOpenGroups({ chatId, patientId, activeChat, isMissing }: ShownChat) {
  const [sections, setSections] = useState(ALL_SECTIONS)
  const [patients, setPatients] = useState<ReadonlySet<number>>(
    () => new Set(patientId !== undefined && chatId === undefined ? [patientId] : []),
  )
  const [revealedId, setRevealedId] = useState<number>()

  function reveal({ kind, patientId: owner }: Chat) {
    const section = kind === CHAT_KIND.general ? CHAT_HISTORY_SECTION.general : CHAT_HISTORY_SECTION.patients
    setSections((open) => withSetMember(open, section))
    if (owner !== null) setPatients((open) => withSetMember(open, owner))
  }
  if (chatId !== revealedId && (activeChat || isMissing)) {
    setRevealedId(chatId)
    if (activeChat) reveal(activeChat)
    else setSections(ALL_SECTIONS)
  }
  return {
    sections,
    patients,
    toggleSection: (section: ChatHistorySectionKey) => setSections((open) => toggleSetMember(open, section)),
    togglePatient: (patient: number) => setPatients((open) => toggleSetMember(open, patient)),
  }
}
