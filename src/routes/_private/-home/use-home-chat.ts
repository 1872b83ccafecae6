import { useState } from 'react'
import { useStore } from 'zustand'
import { CHAT_ENTRY_POINT } from '@/config/analytics/values'
import {
  homeDraft,
  toFinishedAttachments,
  useAttachmentLimits,
  useComposerModes,
  useOpenChatPage,
} from '@/services/assistant'

/** The first message of a chat: written on the home page, sent by the chat page. */
export function useHomeChat() {
  const limits = useAttachmentLimits()
  const modes = useComposerModes(homeDraft)
  const openChatPage = useOpenChatPage({ entryPoint: CHAT_ENTRY_POINT.NEW })
  const { files } = useStore(homeDraft.files)
  const setFiles = (files: readonly File[]) => homeDraft.files.setState({ files })
  /** Files were left out because of it. */
  const [refusedLimit, setRefusedLimit] = useState<number | null>(null)
  const [isLeaving, setLeaving] = useState(false)

  const room = (limits.filesPerMessage ?? Infinity) - files.length
  const attachments = toFinishedAttachments(files)

  return {
    text: homeDraft.text,
    limits,
    modes,
    attachments,
    refusedLimit,
    isFull: room <= 0,
    isLeaving,
    addFiles: (added: readonly File[]) => {
      setFiles([...files, ...added.slice(0, Math.max(0, room))])
      if (added.length > room) setRefusedLimit(limits.filesPerMessage)
    },
    removeFile: (localId: string) => {
      setFiles(files.filter((_, index) => attachments[index]?.localId !== localId))
      setRefusedLimit(null)
    },
    send: (message: string, patientId: number | null) => {
      // A patient alone is no question yet.
      const delivery = patientId === null || message.trim() ? 'send' : 'compose'
      const { depth, evidence } = modes
      openChatPage({ delivery, depth, evidence, files, message, patientId }, () => setLeaving(true))
      setFiles([])
    },
  }
}

export type HomeChat = ReturnType<typeof useHomeChat>
